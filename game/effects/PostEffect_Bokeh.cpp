#include "game/effects/PostEffect_Bokeh.h"

#include <algorithm>

#include "engine/render/RenderWorld.h"

namespace {

constexpr int kShrink = 4;
constexpr float kNothingSharpFrom = 0.3f;
constexpr float kDiscsInHeight = 23;  // at the most out of focus

enum Pass { kShrinkPass, kSpreadPass, kClosePass, kMixPass, kSharpPass };

}  // namespace

// As when the lens has come near to a thing, and the strip around it fills the picture.
bool PostEffect_Bokeh::IsAllSharp() const {
  constexpr float kFaintest = 0.05f;
  const float upright = std::max(focus, 1 - focus);
  const float aside = std::max(focusAside.x, 1 - focusAside.x) - focusAside.y;
  return focusShare > 1 - kFaintest && upright + std::max(aside, 0.0f) <= focusReach;
}

void PostEffect_Bokeh::Apply(Canvas& canvas, RenderTexture& picture, RenderTexture& output) {
  const auto borrow = [&](int shrink) { return canvas.Borrow(picture.Width() / shrink, picture.Height() / shrink); };
  const std::shared_ptr<RenderTexture> small = borrow(kShrink);
  // Coarse enough for the few samples of a disc to leave out no light. The discs themselves have a finer edge.
  const std::shared_ptr<RenderTexture> tiny = borrow(kShrink * 2);
  const std::shared_ptr<RenderTexture> spread = borrow(kShrink);
  material.SetFloat("_Reach", defocus * static_cast<float>(tiny->Height()) / kDiscsInHeight);
  material.SetFloat("_Coarse", Rendering().QualityLevel() < RenderWorld::kMiddleQuality ? 1 : 0);
  material.SetVector("_Wake", {bullet.x, bullet.y, wake.x, wake.y});
  material.SetFloat("_Ripple", ripple);
  material.SetFloat("_Gloom", gloom);
  material.SetVector("_Focus", {focus, focusReach, focusShare, 0});
  material.SetVector("_Aside", {focusAside.x, focusAside.y, 0, 0});
  material.SetFloat("_Share", std::min(defocus / kNothingSharpFrom, 1.0f));
  if (IsAllSharp()) return canvas.Draw(picture, output, material, kSharpPass);
  canvas.Draw(picture, *small, material, kShrinkPass);
  canvas.Copy(*small, *tiny);
  canvas.Draw(*tiny, *spread, material, kSpreadPass);
  canvas.Draw(*spread, *small, material, kClosePass);
  if (defocus >= kNothingSharpFrom && focusShare <= 0) return canvas.Copy(*small, output);
  material.SetTexture("_Blurred", small);
  canvas.Draw(picture, output, material, kMixPass);
  material.SetTexture("_Blurred", nullptr);
}
