/*
 * Moves a target from side to side and tips it over when it is hit. OnHit plays the effects,
 * reports the hit to the range and starts FallAndRise, which holds isDown until the target stands
 * again. That flag stops the run and makes further hits count for nothing.
 */
#include "trials/range/RangeTarget.h"

#include "engine/effects/DecalRenderer.h"
#include "engine/physics/Collider.h"
#include "engine/tween/Tweener.h"
#include "game/core/AudioManager.h"
#include "game/core/notifications/HitTargetShowAni.h"
#include "game/effects/EffectManager.h"
#include "trials/range/RangeCtrl.h"

namespace {

constexpr char kSplinters[] = "103";
constexpr float kSplinterScale = 0.6f;
constexpr float kSplinterSeconds = 2;
constexpr float kHoleSize = 0.12f;

constexpr float kLying = -86;  // degrees
constexpr float kFallSeconds = 0.7f;
constexpr float kRiseSeconds = 0.5f;

}  // namespace

// The run is measured from here, so swing reaches equally far to both sides.
void RangeTarget::OnStart() { home = Object().LocalPosition(); }

void RangeTarget::OnFrame() {
  // A swing of 0 means a target that stands still, and would be a division by zero below. Time
  // stops while it is down, so it goes on from where it was hit.
  if (swing <= 0 || isDown) return;
  runTime += Time().Delta();
  // Dividing by swing makes speed the pace in the middle: with swing 2 and speed 1, a full run
  // there and back takes about 12.6 seconds.
  Object().SetLocalPosition(home + Vec3::Right * (swing * std::sin(runTime * speed / swing)));
}

Collider* RangeTarget::CurCollider() const { return Object().Find<Collider>(); }

void RangeTarget::OnHit(const Blow& blow) {
  if (isDown) return;
  if (holes) holes->Paint(blow.point, Object().Forward(), kHoleSize, &Object());
  EffectManager::Instance().PlayEffect(kSplinters, nullptr, blow.point,
                                       Quat::LookRotation(blow.direction).EulerAngles(), kSplinterScale,
                                       kSplinterSeconds);
  AudioManager::Instance().PlaySound2D(knock);
  EngineNotifications::RaiseHitTargetAction();
  // A target with no range above it still falls, but nobody counts it.
  if (RangeCtrl* const range = Object().FindAbove<RangeCtrl>()) range->CountHit(GetName());
  StartRoutine(FallAndRise());
}

Routine RangeTarget::FallAndRise() {
  isDown = true;
  TipTo(kLying, kFallSeconds, Ease::OutBounce);
  // Covers the fall as well as the rest: 0.7 + 2 = 2.7 seconds with the default downSeconds.
  co_await Wait::Seconds(kFallSeconds + downSeconds);
  TipTo(0, kRiseSeconds, Ease::OutBack);
  co_await Wait::Seconds(kRiseSeconds);
  isDown = false;
}

void RangeTarget::TipTo(float degrees, float seconds, Ease ease) {
  // Keeps the target's heading and changes only its tilt.
  Tweens().LocalRotate(Object(), {degrees, Object().LocalAngles().y, 0}, seconds).SetEase(ease);
}
