#include "game/effects/PostEffect_Bokeh.h"

#include <algorithm>

#include "engine/render/RenderWorld.h"

namespace {

constexpr int kShrink = 4;
constexpr float kNothingSharpFrom = 0.3f;
constexpr float kDiscsInHeight = 23;  // at the most out of focus

enum Pass { kShrinkPass, kSpreadPass, kClosePass, kVeilPass, kMixPass, kSoftenPass };

}  // namespace

// A disc's size grows with 1 - focus / distance, and so evenly with what a depth buffer holds. That is `x + y * depth`;
// it is nothing up to `z`, and all of it from `w` on.
Vec4 PostEffect_Bokeh::PlaneIn(const Canvas::Depths& scene) const {
  constexpr float kSoftness = 0.5f;       // by the distance
  constexpr float kLeastSoftness = 1.5f;  // metres
  const auto blurAt = [this](float behind) { return behind / (focus + behind); };
  const float softness = std::max(kSoftness * focus, kLeastSoftness);
  return {1 - focus / scene.nearest, focus * (1 / scene.nearest - 1 / scene.farthest), blurAt(focusReach),
          blurAt(focusReach + softness)};
}

void PostEffect_Bokeh::Apply(Canvas& canvas, RenderTexture& picture, RenderTexture& output) {
  const auto borrow = [&](int shrink) { return canvas.Borrow(picture.Width() / shrink, picture.Height() / shrink); };
  const std::shared_ptr<RenderTexture> small = borrow(kShrink);
  // Coarse enough for the few samples of a disc to leave out no light. The discs themselves have a finer edge.
  const std::shared_ptr<RenderTexture> tiny = borrow(kShrink * 2);
  const std::shared_ptr<RenderTexture> spread = borrow(kShrink);
  const std::shared_ptr<RenderTexture> blurred = borrow(kShrink);
  material.SetFloat("_Reach", defocus * static_cast<float>(tiny->Height()) / kDiscsInHeight);
  material.SetFloat("_Coarse", Rendering().QualityLevel() < RenderWorld::kMiddleQuality ? 1 : 0);
  material.SetVector("_Wake", {bullet.x, bullet.y, wake.x, wake.y});
  material.SetFloat("_Ripple", ripple);
  material.SetFloat("_Gloom", gloom);
  material.SetFloat("_Focus", focusShare);
  // By the same measure, what is as far before the focus as behind it would be blurred more.
  const float foreground = std::max(focus - focusReach, 0.0f) / (focus + focusReach);
  material.SetFloat("_Foreground", blursForeground ? foreground : 0);
  const float narrowness = focusRadius > 0 ? 1 / focusRadius : 0;
  const float shape = static_cast<float>(picture.Width()) / static_cast<float>(picture.Height());
  material.SetVector("_Middle", {focusMiddle.x, focusMiddle.y, shape * narrowness, narrowness});
  const Canvas::Depths scene = focusShare > 0 ? canvas.DepthsOfScene() : Canvas::Depths();
  const Vec4 plane = focusShare > 0 ? PlaneIn(scene) : Vec4();
  material.SetVector("_Plane", plane);
  material.SetTexture("_Depths", scene.texture);
  material.SetFloat("_Share", std::min(defocus / kNothingSharpFrom, 1.0f));
  canvas.Draw(picture, *small, material, kShrinkPass);
  canvas.Copy(*small, *tiny);
  material.SetVector("_Plane", {});  // or the next two, which have no use for it, would be built twice
  canvas.Draw(*tiny, *spread, material, kSpreadPass);
  canvas.Draw(*spread, *blurred, material, kClosePass);
  if (defocus >= kNothingSharpFrom && focusShare <= 0) return canvas.Copy(*blurred, output);
  material.SetVector("_Plane", plane);
  if (focusShare > 0 && blursForeground) {
    canvas.Draw(*blurred, *tiny, material, kVeilPass);
    material.SetTexture("_Veil", tiny);
  }
  canvas.Draw(*small, *spread, material, kSoftenPass);
  material.SetTexture("_Blurred", blurred);
  material.SetTexture("_Shrunk", spread);
  canvas.Draw(picture, output, material, kMixPass);
  material.SetTexture("_Blurred", nullptr);
  material.SetTexture("_Shrunk", nullptr);
  material.SetTexture("_Veil", nullptr);
  material.SetTexture("_Depths", nullptr);
}
