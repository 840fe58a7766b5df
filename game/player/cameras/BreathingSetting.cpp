/*
 * Swings the aim along a figure of eight. StartBreathing only rearms it; the first DoBreathing
 * after the interval fixes the centre and a random direction.
 */
#include "game/player/cameras/BreathingSetting.h"

#include "engine/base/Random.h"

namespace {

constexpr float kDegreesPerPeak = 0.1f;

float RandomDirection() { return Random().Range(0, 2) == 0 ? -1.0f : 1.0f; }

}  // namespace

void BreathingSetting::StartBreathing() {
  time = 0;
  isSetCore = false;
  isStart = true;
}

void BreathingSetting::DoBreathing(Vec2& angles, float seconds) {
  time += seconds;
  if (time < interval || cycle <= 0) return;
  if (!isSetCore) ResetCore(angles);

  const float phase = 2 * kPi * (time - interval) / cycle;
  // With the defaults, 0.5 seconds after the interval, pitch is off by 0.11 degrees and yaw by
  // 0.078.
  angles = core + Vec2{xPeak * std::sin(phase), yPeak * std::sin(phase / 2)} * direction * kDegreesPerPeak;
}

void BreathingSetting::ResetCore(Vec2 angles) {
  core = angles;
  isSetCore = true;
  direction = {RandomDirection(), RandomDirection()};
}
