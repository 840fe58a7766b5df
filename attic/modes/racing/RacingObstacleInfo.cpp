/*
 * Runs an obstacle through its use on the road. Activate shows it with its explosion switched off,
 * CollideWithCar and DoBomb set the explosion off and push the body, and OnStep hides it when it
 * is left behind. Without a car neither the hiding nor the push takes place.
 */
#include "attic/modes/racing/RacingObstacleInfo.h"

#include "engine/effects/ParticleSystem.h"
#include "engine/physics/Rigidbody.h"
#include "game/modes/racing/RacingCtrl.h"
#include "game/modes/racing/car/RacingCarCtrl.h"
#include "game/modes/racing/road/ObstaclePush.h"

namespace {

constexpr float kLowestHeight = -5;

// Null outside a race.
const SceneObject* RacingCar() {
  return RacingCtrl::Instance && RacingCtrl::Instance->carCtrl ? &RacingCtrl::Instance->carCtrl->Object() : nullptr;
}

}  // namespace

void RacingObstacleInfo::OnStep() {
  const MissionState state = RacingCtrl::CurrentState();
  // Obstacles are still cleared after a loss, in the state Fail; in states other than these two
  // they stay.
  if (!RacingCar() || (state != MissionState::Sniping && state != MissionState::Fail)) return;
  const Vec3 position = Object().Position();
  if (position.z < RacingCar()->Position().z - RacingCtrl::kKeptBehind || position.y < kLowestHeight) Hide();
}

void RacingObstacleInfo::Activate() {
  // The effect of an earlier blast would otherwise show again together with the obstacle.
  if (ExplosionPartical) ExplosionPartical->Object().SetActive(false);
  Object().SetActive(true);
}

void RacingObstacleInfo::CollideWithCar() {
  if (ExplosionPartical) {
    ExplosionPartical->Object().SetActive(true);
    ExplosionPartical->Play();
  }
  Rigidbody* const body = Object().Find<Rigidbody>();
  // An obstacle without a Rigidbody still plays its explosion, but isn't pushed.
  if (body && RacingCar()) PushObstacle(*body, MassForceProportion, ExplosionDirection, RacingCar()->Position());
}

void RacingObstacleInfo::DoBomb() {
  if (SceneObject* const burst = Object().Child("YouTongBaoZha")) burst->SetActive(true);
  if (SceneObject* const drum = Object().Child("BossOilDrum")) drum->SetActive(false);
  if (ExplosionPartical) CollideWithCar();  // a real blast pushes twice
  CollideWithCar();
}
