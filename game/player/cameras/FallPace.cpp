/*
 * Works out how fast the world runs while somebody who has been hit goes down, and hands that
 * speed to the clock in the camera's name. Return adds each frame to up to three stopwatches: how
 * long he has fallen, how long he has been heavy, and how long he has been down. The first picks
 * the slow pace, the other two pull it towards 1. When the third has run its course isSlowMotion
 * turns false for good, and Return does nothing more.
 */
#include "game/player/cameras/FallPace.h"

#include <algorithm>
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/base/CatchUp.h"
#include "engine/base/Clock.h"
#include "engine/base/Curve.h"
#include "game/npc/NpcController.h"
#include "game/player/cameras/CameraBase.h"
#include "game/player/cameras/KillFilm.h"
#include "game/player/cameras/KillVictim.h"

namespace {

constexpr float kPaceOfFall = 0.45f;  // as he begins to

}  // namespace

FallPace::FallPace(const KillFilm& film, const KillVictim& victim, CameraBase& camera, bool canFall)
    : film(film), victim(victim), camera(camera), canFall(canFall), heightAtHit(victim.Hips().y) {
  // Without this the first frame would measure his speed from wherever lastChest starts, and not
  // from his chest.
  if (canFall) lastChest = victim.person->animator->Bone(HumanBone::Chest)->Position();
}

float FallPace::UnderXRay(float secondsSinceHit) const {
  constexpr float kMostAfter = 1.1f;  // seconds
  constexpr float kLow = 0.7f;        // metres: whoever crouches would lie before one sees his flesh again
  constexpr float kMostAfterIfLow = 2.2f;
  const bool isLow = victim.person && heightAtHit - victim.person->Object().Position().y < kLow;
  const float share = Clamp01(secondsSinceHit / (isLow ? kMostAfterIfLow : kMostAfter));
  // Cubed, so that it lingers near the film's pace: halfway through it has gone only 0.125 of its
  // way. It ends at kPaceOfFall, where kPaceAfterXRay begins, so the fall takes over without a
  // jump.
  return Lerp(film.animSpeed_Hited, kPaceOfFall, share * share * share);
}

bool FallPace::HasLeftHisGround() const {
  constexpr float kHeightOfHips = 1.3f;
  return victim.isFalling && heightAtHit - victim.Hips().y > kHeightOfHips;
}

// Who has nowhere to fall doesn't keep one waiting.
void FallPace::Return(float passed, float secondsSinceHit) {
  // By seconds.
  static const Curve kPaceOfBlow{{0, 0.03f}, {kSecondsOfHold, 0.03f}, {0.14f, 0.9f}, {0.24f, 0.4f}, {0.4f, 0.7f},
                                 {0.55f, 1}};
  constexpr float kPaceOfLanding = 1;
  // Likewise, once the flesh has closed.
  static const Curve kPaceAfterXRay{{0, kPaceOfFall}, {0.12f, kPaceOfFall}, {0.4f, 1}};
  constexpr float kSecondsAfterXRay = 0.4f;
  constexpr float kSecondsOfBlow = 0.45f;
  constexpr float kSecondsToSlam = 0.1f;
  constexpr float kShortest = 0.5f;
  constexpr float kLongest = 1.8f;  // who falls far is seen to the end
  constexpr float kSecondsToFullPace = 0.2f;
  if (!isSlowMotion) return;
  secondsFalling += passed;
  const bool isHeavy = victim.IsNearGround() || HasLeftHisGround();
  if (secondsFalling > kSecondsOfBlow && isHeavy) secondsHeavy += passed;
  const bool isDown = secondsFalling > kLongest || (secondsFalling > kShortest && (!canFall || victim.IsOnGround()));
  // Once begun this goes on by itself, even if he leaves the ground again.
  if (isDown || secondsDown > 0) secondsDown += passed;
  const float share = Clamp01(secondsDown / kSecondsToFullPace);
  isSlowMotion = share < 1;
  const float slow = victim.xRay ? Lerp(UnderXRay(secondsSinceHit), kPaceAfterXRay.Evaluate(secondsFalling),
                                        Clamp01(secondsFalling / kSecondsAfterXRay))
                                 : kPaceOfBlow.Evaluate(secondsFalling);
  const float pace = Lerp(slow, kPaceOfLanding, Clamp01(secondsHeavy / kSecondsToSlam));
  // Whichever is nearer to the world's own pace wins. In the last frame share is 1, so the clock
  // gets exactly 1.
  Time().Slow(camera, Lerp(pace, 1, std::max(share, ShareOfStandstill())));
}

// Slow motion is for what moves. Who totters or leans, or stands like a post before he sinks, goes on at his own pace.
float FallPace::ShareOfStandstill() {
  constexpr float kSecondsOfBlow = 0.35f;
  constexpr float kSecondsToFullPace = 0.15f;
  constexpr float kStanding = 0.6f;  // metres a second, of his chest
  constexpr float kFalling = 2.4f;
  constexpr float kSmoothing = 12;
  if (!canFall) return 0;
  const Vec3 chest = victim.person->animator->Bone(HumanBone::Chest)->Position();
  const Vec3 before = std::exchange(lastChest, chest);
  const float seconds = Time().Delta();
  // While the clock rests delta is 0, and the old speed stands.
  if (seconds > 0) speed = Lerp(speed, Distance(before, chest) / seconds, CatchUpShare(kSmoothing, seconds));
  return Clamp01((secondsFalling - kSecondsOfBlow) / kSecondsToFullPace) *
         (1 - InverseLerp(kStanding, kFalling, speed));
}

float FallPace::OfCamera() const {
  constexpr float kAtStrike = 0.2f;
  constexpr float kSecondsToFullPace = 0.5f;
  const float share = victim.xRay ? 1 : Clamp01(secondsFalling / kSecondsToFullPace);
  // After 0.25 seconds share is 0.5, and this gives 0.2 + 0.8 * 0.25 = 0.4.
  return Lerp(kAtStrike, 1, share * share);
}
