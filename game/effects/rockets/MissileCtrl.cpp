/*
 * Flies a rocket from its launcher to its explosion. Each frame adds to its age, lets the derived
 * kind steer, and then moves it along its nose. HomeIn and TurnTowards are there for Steer to
 * call, and change only the rotation. Explode ends it from any of these steps, with as much damage
 * and show as the Blast asks for.
 */
#include "game/effects/rockets/MissileCtrl.h"

#include <utility>

#include "engine/base/Clock.h"
#include "engine/effects/ParticleSystem.h"
#include "game/core/AudioManager.h"
#include "game/core/DebugUtil.h"
#include "game/core/GameObjectUtil.h"
#include "game/effects/Burst.h"
#include "game/effects/rockets/MissileSetting.h"

namespace {

constexpr float kLockedRotateSpeed = 90;
constexpr char kBlastEffect[] = "139";

}  // namespace

SceneObject* MissileCtrl::CloneFor(const MissileSetting& launcher) {
  if (!launcher.prefab || !launcher.bornPoint) {
    DebugUtil::LogError("Missile {0} null!", launcher.prefab ? "bornPoint" : "prefab");
    return nullptr;
  }
  return &GameObjectUtil::Clone(*launcher.prefab, nullptr, launcher.bornPoint->Position(), Vec3::One * launcher.scale,
                                launcher.bornPoint->Angles());
}

void MissileCtrl::OnFrame() {
  const float seconds = Time().Delta();
  lifeTimer += seconds;
  if (lifeTimer >= missileParam.lifeTime) return Explode(Blast::Silent);
  Steer();
  // Steer may have exploded the rocket, which must not move after that.
  if (!hasExploded) Advance(seconds);
}

void MissileCtrl::HomeIn(Vec3 targetPos) {
  if (lifeTimer <= missileParam.awayDuration) return;
  const bool isNear = Distance(targetPos, Object().Position()) <= missileParam.lockDis;
  // Within lockDis the higher rate takes over, and the rocket all but snaps round.
  TurnTowards(targetPos, isNear ? kLockedRotateSpeed : missileParam.rotateSpeed);
}

void MissileCtrl::TurnTowards(Vec3 point, float eagerness) {
  const Vec3 way = point - Object().Position();
  // An eagerness of 3 covers 0.06 of the way in a frame of 0.02 seconds; 90 would give 1.8, which
  // is cut to 1, the whole way.
  Object().SetRotation(Slerp(Object().Rotation(), Quat::LookRotation(way), Clamp01(eagerness * Time().Delta())));
}

void MissileCtrl::Advance(float seconds) {
  if (curVelocity < missileParam.maxVelocity) curVelocity += missileParam.acceleratedVeocity * seconds;
  Object().Move(Object().Forward() * (curVelocity * seconds), Space::World);
  if (model) model->Turn(Quat::AngleAxis(-modelRotateSpeed * seconds, Vec3::Forward));
}

void MissileCtrl::Explode(Blast blast) {
  // Set before any harm is done, so that a call made from within DealDamage returns at once.
  if (std::exchange(hasExploded, true)) return;
  if (blast == Blast::Harmful) DealDamage();
  if (blast != Blast::Silent) ShowExplosion();
  LeaveSmoke();
  Destroy(Object());
}

void MissileCtrl::ShowExplosion() { PlayBlast(kBlastEffect, PlaceOfExplosion()); }

void MissileCtrl::PlayBlast(std::string_view effectId, Vec3 place) const {
  PlayBurst(effectId, place, explodeScale);
  AudioManager::Instance().PlaySound3D(GameSound::YoutongBomb, place);
}

void MissileCtrl::LeaveSmoke() {
  if (!smoke) return;
  SceneObject& cloud = smoke->Object();
  // The cloud has to leave the rocket first, as Explode destroys that right afterwards.
  cloud.SetParent(nullptr);
  smoke->Stop();
  // The wait runs on the smoke itself, since the rocket won't be there to end it.
  smoke->After(Wait::Seconds(smoke->Duration()), [&cloud] { Destroy(cloud); });
}
