/*
 * Draws the picture through one material in a single pass, with contrast and brightness held to
 * their ranges.
 */
#include "game/effects/PostEffect_NightVision.h"

namespace {

constexpr float kMostContrast = 4;
constexpr float kMostBrightness = 2;

}  // namespace

void PostEffect_NightVision::Apply(Canvas& canvas, RenderTexture& picture, RenderTexture& output) {
  material.SetFloat("_Contrast", Clamp(contrast, 0, kMostContrast));
  material.SetFloat("_Brightness", Clamp(brightness, 0, kMostBrightness));
  material.SetColor("_NightVisionColor", nightVisionColor);
  material.SetFloat("_ScanLineTileAmount", scanLineTileAmount);
  // A new number for each draw, so that the grain doesn't stand still.
  material.SetFloat("_RandomValue", grain.Range(-1.0f, 1.0f));
  canvas.Draw(picture, output, material);
}
