/*
 * Lays one stretched image above the windows and fades it by tweening its alpha. Each fade turns a
 * linear progress from 0 to 1 into an alpha according to its type, and sets it through the one
 * function that also shows or hides the cover.
 */
#include "attic/core/BraskCameraFade.h"

#include "engine/render/Image.h"
#include "engine/render/Texture.h"
#include "engine/scene/World.h"
#include "engine/tween/Tweener.h"
#include "engine/ui/objects/Image.h"
#include "game/core/AboveWindows.h"

void BraskCameraFade::OnCreate() {
  Objects().MakePersistent(Object());
  cover = &MakeAboveWindows<ui::Image>("BraskCameraFade");
  cover->SetFit(ui::Fit::Stretch);
  cover->FillParent();
  SetTexture(Color::Black);
  Cover(0);
}

void BraskCameraFade::OnDestroy() {
  if (cover) cover->Dispose();
}

void BraskCameraFade::Fade(BraskCameraFadeType type, float duration, Callback callback) {
  const auto show = [this, type](float progress) {
    switch (type) {
      case BraskCameraFadeType::In: return Cover(progress);
      case BraskCameraFadeType::Out: return Cover(1 - progress);
      // Rises and falls in one run: progress 0.25 gives 0.5, 0.5 gives 1, and 1 gives 0.
      case BraskCameraFadeType::InOut: return Cover(1 - std::abs(2 * progress - 1));
    }
  };
  // Sets the first state at once, so an Out is fully covered before the tween's first step.
  show(0);
  fade.Kill();
  fade = Tweens().Run(*this, duration, {}, show).SetEase(Ease::Linear).OnComplete(std::move(callback));
}

void BraskCameraFade::Cover(float alpha) const {
  cover->SetAlpha(alpha);
  cover->SetVisible(alpha > 0);
}

void BraskCameraFade::SetTexture(Color color) { SetTexture(Texture::FromImage(Image::Filled(1, 1, color))); }

void BraskCameraFade::SetTexture(std::shared_ptr<Texture> texture) { cover->SetTexture(std::move(texture)); }

void BraskCameraFade::SetRect(float width, float height) {
  cover->SetPosition({0, 0});
  cover->SetSize({width, height});
}
