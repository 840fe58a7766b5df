/*
 * Flies the bullet by the progress that an animator state reports. `Init` hangs the camera on its
 * anchor, slows time and ties the state's listeners to this bullet; their updates then set
 * position, blur and spin until the share of the flight reaches 1.
 */
#include "trials/workshop/bullet/SnipeFinalBullet.h"

#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "game/core/GameObjectUtil.h"
#include "trials/workshop/bullet/Test_FinalBullet.h"

namespace {

// Stretches the share to the last key: with that key at 2, a share of 0.5 reads the curve at 1. No
// keys give 0.
float Stretched(const Curve& curve, float share) {
  return curve.Keys().empty() ? 0 : curve.Evaluate(share * curve.Keys().back().time);
}

}  // namespace

void SnipeFinalBullet::Init(Vec3 position, Vec3 forward, Vec3 hurtPos) {
  gameCamera = Test_FinalBullet::Instance->camera;
  GameObjectUtil::SetParent(gameCamera->Object(), cameraAnchor.Get());
  SnipeBullet::Init(position, forward, hurtPos);
  gameCamera->SetRadialBlurFactor(0);
  gameCamera->SetRadialBlurEnable(true);

  Time().Slow(*this, timeScaleRatio);
  Animator& animator = Object().FindOrAdd<Animator>();
  animator.SetFloat("TimeScaleRatio", 1 / timeScaleRatio);
  for (SnipeFinalActionListener* const listener : animator.Behaviours<SnipeFinalActionListener>()) {
    listener->bullet = this;
  }
}

void SnipeFinalBullet::SetAnimationNormalizedTime(float percent) {
  if (!canStart) return;
  // With a length of 2 and a duration of 1, the flight is over at a percent of 0.5.
  const float share = Clamp01(length * percent / duration);
  Object().SetPosition(startPos + Object().Forward() * (Stretched(positionCurve, share) * shootLength));
  gameCamera->SetRadialBlurFactor(2 * Stretched(blurCurve, share));
  bulletObject->Turn(Quat::AngleAxis(rotateSpeed * Time().Delta(), Vec3::Forward));
  if (share == 1) DestroyThis();
}

// Clearing `canStart` makes later updates return at once and keeps `OnDestroy` from ending the
// flight twice.
void SnipeFinalBullet::DestroyThis() {
  canStart = false;
  Time().Release(*this);
  if (gameCamera) gameCamera->SetRadialBlurEnable(false);
}

// Or a scene that is left in mid-flight would leave the world slow.
void SnipeFinalBullet::OnDestroy() {
  if (canStart) DestroyThis();
}
