#pragma once

#include <functional>
#include <memory>

#include "engine/base/Math.h"
#include "engine/scene/TSingleton.h"
#include "engine/tween/Tween.h"

class Texture;

namespace ui {
class Image;
}

// Of the cover: it comes and stays, it goes, or it comes and goes.
enum class BraskCameraFadeType { In = 1, Out, InOut };

// A cover over the whole screen, windows included, that fades in game time. It is black until it is given a texture.
class BraskCameraFade : public TSingleton<BraskCameraFade> {
 public:
  using Callback = std::function<void()>;

  static constexpr float kUsualSeconds = 0.5f;

  void OnCreate() override;
  void OnDestroy() override;

  // Replaces the fade that runs, whose callback is then never called.
  void Fade(BraskCameraFadeType type, float duration, Callback callback = {});
  void FadeIn(Callback callback, float duration = kUsualSeconds) { Fade(BraskCameraFadeType::In, duration, callback); }
  void FadeOut(Callback callback, float duration = kUsualSeconds) {
    Fade(BraskCameraFadeType::Out, duration, callback);
  }
  void FadeInOut(Callback callback, float duration = kUsualSeconds) {
    Fade(BraskCameraFadeType::InOut, duration, callback);
  }

  void SetTexture(Color color);
  void SetTexture(std::shared_ptr<Texture> texture);
  // From the top left corner, in the units of windows.
  void SetRect(float width, float height);

 private:
  void Cover(float alpha) const;

  Ref<ui::Image> cover;
  Tween fade;

  DESCRIBE(BraskCameraFade, (Component))
};
