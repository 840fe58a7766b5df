#include "game/npc/NpcMissileCtrl.h"

#include <algorithm>

#include "engine/base/Random.h"
#include "engine/physics/Collider.h"
#include "game/core/notifications/AgentPlayerDie.h"
#include "game/core/notifications/MissionStateChanged.h"
#include "game/mission/MissionCtrl.h"
#include "game/mission/drone/UavMgr.h"
#include "game/npc/NpcController.h"
#include "game/player/PlayerController.h"
#include "game/player/weapons/rockets/MissileCollider.h"

namespace {

// Metres.
constexpr float kFuseDistance = 0.75f;
constexpr float kLeastBelowTarget = 0.2f;
constexpr float kMostBelowTarget = 0.4f;
constexpr float kBeforeEye = 6;
constexpr float kGrowsUpTo = 9;  // nearer, it would fill the picture, and hide who fired it

}  // namespace

void NpcMissileCtrl::Init(float harm, SceneObject& target, const MissileParam& flight, NpcController* firedBy) {
  damage = harm;
  gunner = firedBy;
  targetObj = &target;
  missileParam = flight;
  targetPos_Offset = Vec3::Up * Random().Range(kLeastBelowTarget, kMostBelowTarget);
}

void NpcMissileCtrl::OnCreate() {
  EngineNotifications::AgentPlayerDie.Add(this, [this] { Explode(Blast::Silent); });
  EngineNotifications::MissionStateChanged.Add(this, &NpcMissileCtrl::MissionStateChangedCallback);
  UavMgr::Pass.Add(this, [this] { Explode(Blast::Harmless); });  // the way is clear, as the player is told
}

void NpcMissileCtrl::Steer() {
  if (!targetObj) return;
  const float metres = Distance(Object().Position(), targetObj->Position());
  if (metres <= kFuseDistance) return Explode(Blast::Harmful);
  if (model) model->SetLocalScale(Vec3::One * std::min(metres / kGrowsUpTo, 1.0f));
  HomeIn(targetObj->Position() - targetPos_Offset);
}

void NpcMissileCtrl::DealDamage() {
  const MissionCtrl* const mission = MissionCtrl::Current();
  PlayerController* const player = mission ? mission->PlayerCtrl() : nullptr;
  if (player && Distance(player->UnderFire().Position(), Object().Position()) <= atkRadius) {
    player->OnHit({.damage = damage, .hitType = HitType::Npc, .attacker = gunner});
    if (gunner) gunner->Testinjerd();
  }
}

// Around the player's eye it would be nothing but an orange screen.
Vec3 NpcMissileCtrl::PlaceOfExplosion() const {
  const Vec3 place = Object().Position();
  const bool isAtEye = targetObj && Distance(place, targetObj->Position()) < kBeforeEye;
  return isAtEye ? place - Object().Forward() * kBeforeEye : place;
}

void NpcMissileCtrl::OnTriggerContact(Collider& other) {
  if (gunner && other.Object().IsBelow(gunner->Object())) return;
  const MissileCollider* const fuse = other.Object().Find<MissileCollider>();
  Explode(fuse ? Blast::Harmless : Blast::Harmful);
  if (fuse && fuse->missileCtrl) fuse->missileCtrl->Explode(Blast::Harmless);
}

void NpcMissileCtrl::OnHit(const Blow& blow) {
  const bool isBullet = blow.hitType == HitType::Bullet || blow.hitType == HitType::UavGatling;
  if (blow.damage > 0 && isBullet) Explode(Blast::Harmless);
}

Collider* NpcMissileCtrl::CurCollider() const { return Object().Find<Collider>(); }

// Also after the kill camera: nothing strikes a player who has won, or flies through the eye of one who lies there.
void NpcMissileCtrl::MissionStateChangedCallback(MissionState /*oldState*/, MissionState curState) {
  if (curState == MissionState::Pass || curState == MissionState::Fail) Explode(Blast::Harmless);
}
