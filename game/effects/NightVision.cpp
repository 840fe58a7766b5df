/*
 * Copies a look partly into fields and partly straight into the material, and adds the lens to
 * what the base class draws.
 */
#include "game/effects/NightVision.h"

namespace {

constexpr float kMostScale = 3;

}  // namespace

void NightVision::Init(const NightVisionParam& look) {
  active = false;
  contrast = look.contrast;
  brightness = look.brightness;
  nightVisionColor = look.nightVisionColor;
  scanLineTileAmount = look.scanLineTileAmount;
  distortion = look.distortion;
  scale = look.scale;
  material.SetTexture("_VignetteTex", look.vignetteTexture);
  material.SetTexture("_ScanLineTileTex", look.scanLineTexture);
  material.SetTexture("_NoiseTex", look.nightVisionNoise);
  material.SetFloat("_NoiseXSpeed", look.noiseXSpeed);
  material.SetFloat("_NoiseYSpeed", look.noiseYSpeed);
}

void NightVision::Apply(Canvas& canvas, RenderTexture& picture, RenderTexture& output) {
  // Only the material gets the limited values: a scale of 5 is drawn as 3, and the field keeps 5.
  // Both must be set before the base class draws.
  material.SetFloat("_distortion", Clamp(distortion, -1, 1));
  material.SetFloat("_scale", Clamp(scale, 0, kMostScale));
  PostEffect_NightVision::Apply(canvas, picture, output);
}
