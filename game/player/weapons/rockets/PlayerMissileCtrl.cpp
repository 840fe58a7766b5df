/*
 * Flies the player's rocket and works out what its explosion does. `Launch` fills in a clone
 * before letting it go, and `Steer` then turns it towards its target or, briefly, towards the
 * chosen point. People are hurt through `Strike`, whether a fuse or the blast has found them, and
 * the list behind `RegisterHited` keeps one rocket from hurting the same person twice. Where the
 * mode's rules make blasts harmless, only those the exact fuse touches are struck, and the ball of
 * fire shrinks to match.
 */
#include "game/player/weapons/rockets/PlayerMissileCtrl.h"

#include <algorithm>

#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/SphereCollider.h"
#include "game/combat/MissionCtrl.h"
#include "game/combat/Within.h"
#include "game/core/AudioManager.h"
#include "game/core/GameMode.h"
#include "game/core/Layers.h"
#include "game/npc/BlastBlow.h"
#include "game/npc/NpcCollider.h"
#include "game/npc/NpcController.h"
#include "game/npc/props/PropBase.h"
#include "game/npc/vehicles/VehicleController.h"
#include "game/player/weapons/rockets/MissileCollider.h"

namespace {

constexpr float kAimingSeconds = 0.2f;
constexpr float kAimingRotateSpeed = 10;

constexpr float kRoomForBurst = 0.3f;  // metres before what it has met

// Who stood unharmed in a large ball of fire would look invulnerable.
constexpr float kHarmlessBlast = 0.36f;

constexpr char kLowHalloweenBlast[] = "145";
constexpr char kHighHalloweenBlast[] = "146";
// Heights in the world.
constexpr float kLowestBlast = 0.1f;
constexpr float kHighestLowBlast = 2;
constexpr float kLaughterDelay = 0.3f;

}  // namespace

void PlayerMissileCtrl::Launch(const MissileSetting& launcher, const WeaponProperty& weapon, const MissileParam& flight,
                               SceneObject* target, Vec3 point) {
  const SceneObject* const made = CloneFor(launcher);
  PlayerMissileCtrl* const rocket = made ? made->Find<PlayerMissileCtrl>() : nullptr;
  if (!rocket) return;
  rocket->weaponProperty = weapon;
  rocket->missileParam = flight;
  rocket->targetObj = target;
  rocket->targetPos = point;
  // Hidden at first; `Steer` shows it once `unseenSeconds` have passed.
  if (rocket->model) rocket->model->SetActive(false);
  Launched(*rocket);
}

bool PlayerMissileCtrl::MayKill(const SceneObject& target) const {
  constexpr float kLead = 0.08f;       // of the way: he aims ahead of what moves
  constexpr float kMostOfBoss = 0.3f;  // of his hit points, at one blow
  const Vec3 start = Object().Position();
  const Vec3 way = target.Position() - start;
  // Splits the way to the target into a part along the line of aim and a part beside it. A target
  // behind the start gives 0 or less and is ruled out.
  const float metres = Dot(way, Normalize(targetPos - start));
  const float aside = Length(way - Normalize(targetPos - start) * metres);
  // The allowance grows with distance: with a radius of 5, a target 100 metres along may lie 5 + 8
  // = 13 metres aside.
  if (metres <= 0 || aside > missileParam.GetRealDmgRadius() + kLead * metres) return false;
  if (const auto* const vehicle = target.Find<VehicleController>()) return vehicle->curHp <= Damage();
  const auto* const person = target.Find<NpcController>();
  // A boss with 1000 points at most counts as killable only from 300 down, even if the rocket does
  // 500.
  const float most = person && person->npcType == NpcType::Boss ? kMostOfBoss * person->maxHp : kInfinity;
  return person && person->curHp <= std::min(Damage(), most);
}

bool PlayerMissileCtrl::RegisterHited(SceneObject& object) {
  if (std::ranges::count(hitedObjList, Ref(&object)) > 0) return false;
  hitedObjList.emplace_back(&object);
  return true;
}

void PlayerMissileCtrl::StepBackTo(const SceneObject& met) {
  constexpr float kFarthestPast = 3;
  const Vec3 forward = Object().Forward();
  std::vector<RayHit> hits;
  // The rocket may already be inside what it met, so the ray starts 3 metres behind it and ends 3
  // metres ahead. If that does not find the object, the rocket stays where it is.
  Physics().RayAll({Object().Position() - forward * kFarthestPast, forward}, 2 * kFarthestPast,
                   LayerMask::Of({met.layer}), hits);
  const auto hit = std::ranges::find(hits, &met, [](const RayHit& one) { return one.object.Get(); });
  if (hit != hits.end()) Object().SetPosition(hit->point - forward * kRoomForBurst);
}

void PlayerMissileCtrl::Strike(NpcController& npc) {
  if (RegisterHited(npc.Object())) npc.OnHit(BlastBlow(npc, Object().Position(), Damage(), explodeForce, HitType::RPG));
}

void PlayerMissileCtrl::Steer() {
  if (model) model->SetActive(LifeTimer() >= unseenSeconds);
  if (targetObj) {
    // Noted on each call, so `targetPos` holds the last known place should the target be gone.
    targetPos = targetObj->Position();
    HomeIn(targetPos);
  } else if (LifeTimer() < kAimingSeconds) {
    TurnTowards(targetPos, kAimingRotateSpeed);
  }
}

// A frame takes it so far into the ground that it may not have felt who stands there.
void PlayerMissileCtrl::StrikeTouched() {
  for (const MissileCollider* const fuse : Object().FindAllBelow<MissileCollider>()) {
    const SphereCollider* const reach = fuse->Object().Find<SphereCollider>();
    // Only the exact fuse answers to people, and its sphere gives the reach of the search.
    if (!fuse->checkExact || !reach) continue;
    std::vector<Ref<Collider>> touched;
    Physics().SphereAll(fuse->Object().ToWorld(reach->center), reach->radius, LayerMask::Of({Layer_Npc}), touched);
    for (const Ref<Collider>& part : touched) {
      const NpcCollider* const bone = part->Object().Find<NpcCollider>();
      if (NpcController* const npc = bone ? bone->GetNpcCtrl() : nullptr) Strike(*npc);
    }
  }
}

void PlayerMissileCtrl::DealDamage() {
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return;
  if (!CurrentMode().rules.blastsHurt) return StrikeTouched();
  const Vec3 burst = Object().Position();
  const float radius = missileParam.GetRealDmgRadius();

  for (const Ref<NpcController>& npc : Within(mission->AllNpcList, burst, radius)) {
    // Whoever a fuse has already struck is passed over inside `Strike`.
    if (npc) Strike(*npc);
  }
  for (const Ref<IVehicle>& near : Within(mission->AllVehicleList, burst, radius)) {
    VehicleController* const vehicle = near.As<VehicleController>();
    // Spares vehicles of the category 滑翔伞 and those for which `CheckPlayer` holds.
    if (!vehicle || vehicle->category == VehicleCategory::滑翔伞 || vehicle->CheckPlayer()) continue;
    vehicle->OnHit({.damage = Damage(), .hitType = HitType::RPG});
  }
  for (const Ref<PropBase>& prop : Within(mission->AllPropList, burst, radius)) {
    if (prop) prop->OnHit(ByPlayer::Yes);
  }
}

void PlayerMissileCtrl::ShowExplosion() {
  const Vec3 burst = Object().Position();
  MissionCtrl* const mission = MissionCtrl::Current();
  if (mission) mission->CreatePanic(burst, missileParam.panicRadius, PanicLevel::Level_3);
  // Changes the rocket's own scale before either kind of blast is shown: 1 becomes 0.36.
  if (!CurrentMode().rules.blastsHurt) explodeScale *= kHarmlessBlast;
  if (type == RPGMissileType::Common) return MissileCtrl::ShowExplosion();

  // A burst at height 1.5 gets the low effect, one at 2.5 the high one. One at -0.2 is raised to
  // 0.1.
  PlayBlast(burst.y <= kHighestLowBlast ? kLowHalloweenBlast : kHighHalloweenBlast,
            {burst.x, std::max(kLowestBlast, burst.y), burst.z});
  if (!mission) return;
  // Scheduled on the mission, with the place copied, so that the sound does not depend on the
  // rocket still existing.
  mission->After(Wait::Seconds(kLaughterDelay),
                 [burst] { AudioManager::Instance().PlaySound3D(GameSound::HalloWeenRPGSound, burst); });
}
