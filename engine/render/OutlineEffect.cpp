#include "engine/render/OutlineEffect.h"

#include <algorithm>

#include "engine/render/Camera.h"
#include "engine/render/Outline.h"
#include "engine/render/RenderPipeline.h"
#include "engine/render/RenderWorld.h"
#include "engine/scene/SceneObject.h"

namespace {

constexpr int kWidenPass = 0;
constexpr int kLayOverPass = 1;
constexpr int kMostDownsampling = 3;
// A spread of 1 is one pixel of a picture with this many rows, so that the lines look alike on all screens.
constexpr float kRowsOfSpread = 280;

}  // namespace

bool OutlineEffect::ChangesPicture() const {
  return std::ranges::any_of(Rendering().Outlines(), [](const Outline* outline) { return outline->Strength() > 0; });
}

void OutlineEffect::Apply(Canvas& canvas, RenderTexture& picture, RenderTexture& output) {
  // At the lowest quality the lines are as wide, but made from a quarter of the pixels.
  const int forQuality = Rendering().QualityLevel() < RenderWorld::kMiddleQuality ? 1 : 0;
  const int halvings = Clamp(downsampling, 0, kMostDownsampling) + forQuality;
  const float texelsPerSpread = static_cast<float>(picture.Height() >> forQuality) / kRowsOfSpread;
  const int width = picture.Width() >> halvings;
  const int height = picture.Height() >> halvings;
  const std::shared_ptr<RenderTexture> silhouettes = canvas.Borrow(width, height, DepthBuffer::Yes);
  Rendering().Pipeline().DrawSilhouettes(*Object().Find<Camera>(), *silhouettes,
                                         onlySeen ? canvas.DepthsOfScene() : Canvas::Depths());

  std::shared_ptr<RenderTexture> widened = silhouettes;
  material.SetFloat("_Intensity", blurIntensity);
  for (int round = 0; round < iterations; ++round) {
    const std::shared_ptr<RenderTexture> wider = canvas.Borrow(width, height);
    material.SetFloat("_Spread", (blurMinSpread + round * blurSpread) * texelsPerSpread);
    canvas.Draw(*widened, *wider, material, kWidenPass);
    widened = wider;
  }

  material.SetTexture("_Silhouettes", silhouettes);
  material.SetTexture("_Widened", widened);
  canvas.Draw(picture, output, material, kLayOverPass);
  material.SetTexture("_Silhouettes", nullptr);
  material.SetTexture("_Widened", nullptr);
}
