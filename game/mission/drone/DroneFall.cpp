/*
 * Lets the camera fall freely from where it was and spoils its picture on the way. `Begin` stores
 * the starting pose, the time to the ground and the effect, so it must run before the first
 * `OnLateFrame`. From then on the pose and the effect follow from the elapsed seconds alone.
 */
#include "game/mission/drone/DroneFall.h"

#include <algorithm>
#include <cmath>

#include "engine/audio/AudioClip.h"
#include "engine/base/Clock.h"
#include "engine/render/Camera.h"
#include "game/core/AudioManager.h"
#include "game/core/Layers.h"
#include "game/effects/PostEffect_PreviewCamera.h"
#include "game/player/cameras/Vantage.h"

namespace {

constexpr float kGravity = 9.8f;
constexpr float kHighest = 60;
constexpr float kAboveGround = 0.4f;
constexpr float kLongestFall = 1.5f;  // seconds; then the signal is gone anyhow

// Degrees after the first second.
constexpr float kSpin = 110;
constexpr float kPitch = 18;
constexpr float kRoll = 55;

constexpr Vec4 kTorn{1.6f, 2.4f, 0, 0};
constexpr float kLeastTorn = 0.35f;
constexpr float kSnowInFall = 0.55f;

constexpr const char* kClatter = "Audios/world/metal_2";

}  // namespace

void DroneFall::Begin(Camera& last) {
  start = Object().Position();
  view = Object().Rotation();
  const float height =
      Vantage::Obstacle(start, -Vec3::Up, kHighest, LayerMask::Of({Layer_Scene})).value_or(kHighest) - kAboveGround;
  // The time of a free fall is the root of 2h/g: 4.9 m take 1 second. The inner `max` keeps the
  // root valid when the drone is already lower than `kAboveGround`. The cap is reached at about 11
  // m; from higher up the fall ends in the air.
  secondsToGround = std::min(std::sqrt(2 * std::max(height, 0.0f) / kGravity), kLongestFall);
  signal = &last.Object().Add<PostEffect_PreviewCamera>();
  signal->UpdateIndensity(kTorn);
}

void DroneFall::OnLateFrame() {
  const float before = std::exchange(seconds, seconds + Time().Delta());
  // True only in the frame that crosses the moment of impact, so the clatter sounds once.
  if (before < secondsToGround && seconds >= secondsToGround) {
    AudioManager::Instance().PlaySound2D(Resources().Load<AudioClip>(kClatter));
  }

  const float fallen = std::min(seconds, secondsToGround);
  const float turned = fallen * fallen;
  // The spin stands left of `view` and turns about the world's vertical; pitch and roll stand
  // right of it and turn about the camera's own axes. After half a second the spin is 110 * 0.25 =
  // 27.5 degrees.
  Object().SetPose(start - Vec3::Up * (kGravity / 2 * turned),
                   Quat::AngleAxis(kSpin * turned, Vec3::Up) * view * Quat::Euler(kPitch * turned, 0, kRoll * turned));

  const float share = Clamp01(seconds / std::max(secondsToGround, 0.1f));
  signal->UpdateFade(Lerp(kLeastTorn, 1, share));
  // The snow grows to just under 0.55 during the fall and jumps to full at its end.
  signal->UpdateSnow(share < 1 ? kSnowInFall * share : 1);
}
