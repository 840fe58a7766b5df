/*
 * Flies a rocket at its target and decides how it ends. `Launch` clones it and fills in its data,
 * then `Steer` homes in until the fuse distance is reached. Contacts, bullets, the truce and the
 * mission's end all lead to `Explode`, and the `Blast` given there says whether it may hurt.
 * `DealDamage` and `PlaceOfExplosion` override the base class for the harm and the place.
 */
#include "game/npc/NpcMissileCtrl.h"

#include <algorithm>

#include "engine/base/Random.h"
#include "engine/physics/Collider.h"
#include "game/combat/IPlayer.h"
#include "game/core/notifications/AgentPlayerDie.h"
#include "game/core/notifications/MissionStateChanged.h"
#include "game/effects/rockets/MissileSetting.h"
#include "game/npc/NpcController.h"

namespace {

// Metres.
constexpr float kFuseDistance = 0.75f;
constexpr float kLeastBelowTarget = 0.2f;
constexpr float kMostBelowTarget = 0.4f;
constexpr float kBeforeEye = 6;
constexpr float kGrowsUpTo = 9;  // nearer, it would fill the picture, and hide who fired it

}  // namespace

// The gunner is sought upwards from `bornPoint`, so the launcher must still hang below him.
// Otherwise `gunner` stays empty: the rocket would burst on his own body, and the player would not
// be pointed to him.
void NpcMissileCtrl::Launch(const MissileSetting& launcher, float damage, SceneObject& target,
                            const MissileParam& flight) {
  const SceneObject* const made = CloneFor(launcher);
  NpcMissileCtrl* const rocket = made ? made->Find<NpcMissileCtrl>() : nullptr;
  if (!rocket) return;
  rocket->damage = damage;
  rocket->gunner = launcher.bornPoint->FindAbove<NpcController>();
  rocket->targetObj = &target;
  rocket->missileParam = flight;
  rocket->targetPos_Offset = Vec3::Up * Random().Range(kLeastBelowTarget, kMostBelowTarget);
}

void NpcMissileCtrl::OnCreate() {
  EngineNotifications::AgentPlayerDie.Add(this, [this] { Explode(Blast::Silent); });
  EngineNotifications::MissionStateChanged.Add(this, &NpcMissileCtrl::MissionStateChangedCallback);
  Truce.Add(this, [this] { Explode(Blast::Harmless); });
}

void NpcMissileCtrl::Steer() {
  if (!targetObj) return;
  const float metres = Distance(Object().Position(), targetObj->Position());
  // Measured to the target itself, not to the lower point aimed at. That point is at most 0.4 m
  // below, well inside the 0.75 m, so the fuse still goes off.
  if (metres <= kFuseDistance) return Explode(Blast::Harmful);
  // Full size from 9 m on, and shrinking with the distance below that: at 4.5 m the model is half
  // as large.
  if (model) model->SetLocalScale(Vec3::One * std::min(metres / kGrowsUpTo, 1.0f));
  HomeIn(targetObj->Position() - targetPos_Offset);
}

// Only the player is looked for, so nobody else is hurt. Within `atkRadius` the damage is full,
// however far off the burst is.
void NpcMissileCtrl::DealDamage() {
  const Ref<IPlayer> player = IPlayer::Current;
  if (player && Distance(player->UnderFire().Position(), Object().Position()) <= atkRadius) {
    player->OnHit({.damage = damage, .hitType = HitType::Npc, .attacker = gunner});
    if (gunner) gunner->ShowAsAttacker();
  }
}

// Around the player's eye it would be nothing but an orange screen.
Vec3 NpcMissileCtrl::PlaceOfExplosion() const {
  // Less than 6 m from the target, the burst is set back 6 m along the flight: from 0.75 m before
  // the eye to about 6.75 m. `DealDamage` measures from the rocket's own position, not from this
  // place.
  const Vec3 place = Object().Position();
  const bool isAtEye = targetObj && Distance(place, targetObj->Position()) < kBeforeEye;
  return isAtEye ? place - Object().Forward() * kBeforeEye : place;
}

void NpcMissileCtrl::OnTriggerContact(Collider& other) {
  if (gunner && other.Object().IsBelow(gunner->Object())) return;
  MissileCtrl* const met = other.Object().FindAbove<MissileCtrl>();
  // A rocket of the player's makes both burst without harm. Another of this class counts as any
  // other obstacle.
  const bool isPlayers = met && !dynamic_cast<NpcMissileCtrl*>(met);
  Explode(isPlayers ? Blast::Harmless : Blast::Harmful);
  if (isPlayers) met->Explode(Blast::Harmless);
}

void NpcMissileCtrl::OnHit(const Blow& blow) {
  const bool isBullet = blow.hitType == HitType::Bullet || blow.hitType == HitType::UavGatling;
  // Only bullets that carry damage bring it down, be they from a gun or from the drone's gatling.
  if (blow.damage > 0 && isBullet) Explode(Blast::Harmless);
}

Collider* NpcMissileCtrl::CurCollider() const { return Object().Find<Collider>(); }

// Also after the kill camera: nothing strikes a player who has won, or flies through the eye of one who lies there.
void NpcMissileCtrl::MissionStateChangedCallback(MissionState /*oldState*/, MissionState curState) {
  if (curState == MissionState::Pass || curState == MissionState::Fail) Explode(Blast::Harmless);
}
