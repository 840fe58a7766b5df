/*
 * Limits the distortion to -1 to 1 and the scale to 0 to 3 before the base class draws with them.
 */
#include "game/player/effects/NightVision.h"

namespace {

constexpr float kMostScale = 3;

}  // namespace

void NightVision::Apply(Canvas& canvas, RenderTexture& picture, RenderTexture& output) {
  material.SetFloat("_distortion", Clamp(distortion, -1, 1));
  material.SetFloat("_scale", Clamp(scale, 0, kMostScale));
  PostEffect_NightVision::Apply(canvas, picture, output);
}
