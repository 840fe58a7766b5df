// How a person dies, and falls.
#include <algorithm>
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/Ragdoll.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/render/SkirtCloth.h"
#include "game/combat/HitInfo.h"
#include "game/combat/IPlayer.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/EventsManager.h"
#include "game/core/GameMode.h"
#include "game/core/Layers.h"
#include "game/core/Water.h"
#include "game/core/notifications/AgentStatistics.h"
#include "game/core/notifications/EnemyDrop.h"
#include "game/core/notifications/ExtraHitPosTrigger.h"
#include "game/core/notifications/ExtraNpcDead.h"
#include "game/effects/EffectController.h"
#include "game/npc/Adrift.h"
#include "game/npc/AnimId.h"
#include "game/npc/CaughtLimbs.h"
#include "game/npc/Corpse.h"
#include "game/npc/FallClip.h"
#include "game/npc/Furniture.h"
#include "game/npc/HumanSkeleton.h"
#include "game/npc/KillMgr.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcModelController.h"
#include "game/npc/NpcWounds.h"
#include "game/npc/PositionMgr.h"
#include "game/npc/RestingHead.h"
#include "game/npc/RestingLimbs.h"
#include "game/npc/Sinking.h"
#include "game/npc/Slump.h"
#include "game/npc/Support.h"
#include "game/npc/Tableau.h"
#include "game/npc/vehicles/VehicleController.h"
#include "game/progression/AgentStatisticsType.h"

namespace {

constexpr float kSecondsUntilEquipmentFalls = 0.25f;
constexpr float kSecondsUntilCorpseVanishes = 3.5f;
// A ragdoll bleeds once its wound has moved less than this in one interval.
constexpr float kRestingDistance = 0.05f;
constexpr float kRestingInterval = 0.4f;
constexpr float kFallenProgress = 0.7f;  // of a death animation
constexpr float kForceOfSlump = 16;
constexpr float kForceOffSeat = 42;
constexpr float kForceLeftAfterXRay = 0.3f;  // the push was seen as he sagged

void CountKill(const Blow& blow) {
  const auto count = [](AgentStatisticsType type) { EngineNotifications::RaiseAgentStatistics(type, 1); };
  count(AgentStatisticsType::Kill);
  if (blow.hitType == HitType::Bullet && blow.hitPos == HitPos::Head) count(AgentStatisticsType::HeadKill);
  if (IsEnvironmental(blow.hitType)) count(AgentStatisticsType::PropKill);
  if (blow.hitType == HitType::RPG) count(AgentStatisticsType::SpecialWeaponKill);
}

// Who is hit in the belly bends forward first, whichever way he falls then: into a cart, a barrel or a railing.
bool HasRoomToFold(const SceneObject& victim) {
  constexpr float kBentHead = 0.6f;  // metres before his feet
  constexpr float kHeight = 0.78f;
  constexpr float kRadius = 0.55f;
  return !Physics().SphereTouchesAny(victim.Position() + victim.Forward() * kBentHead + Vec3::Up * kHeight, kRadius,
                                     LayerMask::Of({Layer_Scene, Layer_Collider, Layer_Vehicle}));
}

// For a sitter to fall on the ground before him: nothing stands there, as a table does.
bool HasRoomBefore(const SceneObject& sitter) {
  constexpr float kRadius = 0.35f;
  constexpr float kHeight = 0.6f;
  const auto isFree = [&](float metres) {
    return !Physics().SphereTouchesAny(sitter.Position() + sitter.Forward() * metres + Vec3::Up * kHeight, kRadius,
                                       kSolidToTheDead);
  };
  return isFree(1) && isFree(1.6f);
}

// Levels count on where people fall until they are decided.
bool MustFallAsEver() { return CurrentMode().rules.levelsTimeHits && MissionCtrl::IsSniping(); }

// Who takes aim behind a cover would jump up first. But levels count on where people fall.
bool MayFallByClip(const Animator& figure) {
  return CurrentMode().rules.levelsTimeHits ? IsUpright(figure) : IsAtFullHeight(figure);
}

std::string ClipOfFall(const NpcController& victim, DieDir dir, const Blow& blow) {
  HitPos struck = blow.hitPos;
  const bool folds = struck == HitPos::Hips || struck == HitPos::Egg;
  const bool isLimb = struck >= HitPos::LeftArm && struck <= HitPos::RightLeg;  // there is no clip for one
  if (isLimb || (folds && !HasRoomToFold(victim.Object()))) struck = HitPos::Body;
  const SceneObject* const hips = victim.BoneNode(HumanBone::Hips);
  const auto* const coat = hips ? hips->Find<SkirtCloth>() : nullptr;
  const bool wearsLongCoat = coat && coat->IsLong();
  return KillMgr::Instance().GetDieAnimID(struck, dir, blow.damage, [&victim, wearsLongCoat](const std::string& id) {
    constexpr float kEndOn = 0.75f;  // the cosine of the angle to his length
    constexpr float kCostOfSoles = 6;
    constexpr float kFolded = 0.65f;
    constexpr float kCostOfKnees = 3;
    const std::optional<Vec3>& eye = victim.filmedFrom;
    if (!eye) return 1.0f;
    // Round folded knees that come towards the lens, a long coat would seem to swell.
    const float folded = wearsLongCoat ? FallClip::KneesBent(*victim.animator, id) : 0;
    return FallClip::FrontShown(*victim.animator, id, *eye - victim.Object().Position()) -
           kCostOfSoles * std::max(FallClip::SolesShown(*victim.animator, id, *eye) - kEndOn, 0.0f) -
           kCostOfKnees * std::max(folded - kFolded, 0.0f);
  });
}

// He comes down on his back or his face, some steps away.
void ThrowOff(Ragdoll& limbs, Vec3 blast) {
  constexpr float kAside = 4.2f;  // metres a second
  constexpr float kUp = 3.6f;
  constexpr float kSpin = 2.4f;  // radians a second
  const Vec3 way = Normalize(Flat(blast));
  limbs.Throw(way * kAside + Vec3::Up * kUp, Cross(Vec3::Up, way) * kSpin);
}

bool IsHighUp(const SceneObject& hips) {
  constexpr float kMetres = 4;
  return !Physics().RayNearest({hips.Position(), -Vec3::Up}, kMetres,
                               LayerMask::Of({Layer_Scene, Layer_Collider, Layer_Vehicle}));
}

// Null of whoever has no wound.
const SceneObject* BleedingPart(const NpcController& person) {
  const HitInfo* const hit = person.npcModelCtrl->curHitInfo.get();
  if (!hit && person.CurHitType() == HitType::Npc) return person.BoneNode(HumanBone::Chest);
  if (!hit) return NpcWounds::BleedsFromHead(person) ? person.BoneNode(HumanBone::Head) : nullptr;
  // Through an arm the bullet goes on into the trunk, and he may have flung that arm far out.
  const bool isArm = hit->hitPos == HitPos::LeftArm || hit->hitPos == HitPos::RightArm;
  if (hit->collider && !isArm) return &hit->collider->Object();
  return person.BoneNode(isArm ? HumanBone::Hips : HumanBone::Spine);
}

}  // namespace

void NpcController::OnDead(const Blow& blow) {
  ExitAction();
  DropLoot(blow);
  HideAsTarget();
  EngineNotifications::RaiseExtraNpcDeadAction(blow.hitType);
  if (blow.hitType == HitType::Bullet) EngineNotifications::RaiseExtraHitPosAction(blow.hitPos);
  EventsManager::Instance().ThrowEvent(MissionEventType::目标死亡, nullptr, &Object());

  if (!curVehicle) GiveShapeToFurniture(Object().Position());
  if (SceneObject* const hips = BoneNode(HumanBone::Hips)) hips->FindOrAdd<SkirtCloth>().clings = true;

  // A fall would take one who sits in a vehicle through its roof or its floor.
  const bool underXRay = humanSkeleton && humanSkeleton->hitArea != HitArea::None;
  const bool keepsSeat = curVehicle && curVehicle->HasSeats() && animator && IsDown(*animator);
  if (npcModelCtrl && !keepsSeat) npcModelCtrl->DropProp();
  if (underXRay) SetPaceOfDeath();
  if (keepsSeat) {
    Sag(blow.direction);
  } else if (underXRay) {
    PlayXRayDeath(blow);
  } else if (npcModelCtrl) {
    PlayDeath(blow);
  }
  // What a swimmer wears goes down with him.
  const bool swims = Water::Covers(Object().Position());
  if (!keepsSeat && !swims) After(Wait::Seconds(kSecondsUntilEquipmentFalls), [this] { UnloadEquips(Shed::All); });
  // Whoever cast no shadow on his roof or his ladder does where he lies.
  const bool fallsOff = !curVehicle || (!keepsSeat && !curVehicle->IsPlace());
  if (npcModelCtrl && (fallsOff || Corpse::DepthInPool(*this) > 0)) {
    Object().Add<Corpse>().Init(*this);
  }
  if (curVehicle) {
    curVehicle->OnRiderDied(*this, keepsSeat ? VehicleController::Corpse::Seated : VehicleController::Corpse::Loose);
  }
  if (dieHide) After(Wait::Seconds(kSecondsUntilCorpseVanishes), [this] { Object().SetActive(false); });
  createDeadBlood = npcModelCtrl && KillMgr::ShowsBlood() && !dieHide;  // a pool would lie there without him
  isDrop = false;

  SetShadowVisable(false);
  SetViewEffectVisable(false);
  HandleOutline(false);
  RPGLockTargetCallback(nullptr);
  if (blow.hitType == HitType::Bomb || blow.hitType == HitType::NpcBomb) {
    After(Wait::Seconds(NpcWounds::kSecondsInFlash), [node = Ref(&NodeHitBy(blow))] {
      if (node) NpcWounds::SetAlight(*node);
    });
  }
  if (blow.hitType == HitType::RPG) NpcWounds::Blacken(*this);
  if (IsKillTarget()) ShowDamage(blow);
  CountKill(blow);
}

void NpcController::DropLoot(const Blow& blow) {
  MissionCtrl* const mission = MissionCtrl::Current();
  const std::string code = mission && !toolMan ? mission->LootOf(*this) : std::string();
  if (code.empty()) return;
  EngineNotifications::RaiseEnemyDropAction(code, PositionMgr::GetLocalPosHited(NodeHitBy(blow).Position()));
}

void NpcController::PlayDeath(const Blow& blow) {
  // Bent or seated, he can't fall by a clip of one who stands; but his level may know one that fits. So it may where he
  // stands, for the film.
  const bool hasHisOwn = blow.hitType == HitType::Bullet && !dieAnimXRay.empty();
  if (hasHisOwn && (!IsUpright(*animator) || !MustFallAsEver() || filmedFrom)) return ChangeAnim(dieAnimXRay);
  if (Corpse::DepthInPool(*this) > 0) {
    return ChangeAnim(KillMgr::Instance().GetDieAnimID(HitPos::Body, DieDirOf(Object().Rotation(), blow.direction)));
  }
  SceneObject& node = NodeHitBy(blow);
  const std::string animId = diePosture.Choose(blow.hitType, &node == BoneNode(HumanBone::Hips));
  // Under a load nobody sees how he comes to lie there.
  if (!animId.empty() && (MayFallByClip(*animator) || blow.hitType == HitType::JZX)) return ChangeAnim(animId);
  // Limp, he would stand like a post before he tips over.
  const bool mayJoin = blow.hitType == HitType::Bullet && !IsHighUp(*BoneNode(HumanBone::Hips));
  if (mayJoin && JoinFall(blow.direction, blow)) return;
  GoLimp(node, blow.direction, blow.force);
  if (IsBlast(blow.hitType) && !curVehicle) ThrowOff(npcModelCtrl->Limbs(), blow.direction);
}

void NpcController::GoLimp(const SceneObject& struck, Vec3 direction, float force) {
  // One who falls over passes through the pose of a sitter. His clip ends where he meets something.
  const bool isFalling = AnimId(curAnimId).family == StateID::Die;
  // A blow at close quarters knocks a sitter off his seat. Whoever is filmed falls off it if he sits before no table.
  const bool isFilmed = Slump::End(*animator);
  const bool isKnockedOff =
      IsSeated(*animator) && !curVehicle && (curHitType == HitType::Npc || (isFilmed && HasRoomBefore(Object())));
  const bool isSeated = IsSeated(*animator) && !isFalling && !isKnockedOff;
  animator->SetEnabled(false);
  if (isFalling) FreeCaughtLimbs(*animator);
  npcModelCtrl->SetRagdollState(RagdollState::Ragdolled);
  if (isSeated) {
    // Most seats have a back, so he falls forward.
    npcModelCtrl->Limbs().HoldByHips();
    return npcModelCtrl->AddForce(*BoneNode(HumanBone::Spine), Object().Forward(), kForceOfSlump);
  }
  if (isFalling) npcModelCtrl->Limbs().muscles.GiveWay();
  if (isKnockedOff && isFilmed) {
    return npcModelCtrl->AddForce(*BoneNode(HumanBone::Spine), Object().Forward(), kForceOffSeat);
  }
  npcModelCtrl->AddForce(struck, isKnockedOff ? Object().Forward() : direction, force);
}

// Who kneels or crouches behind a cover falls as others do, from the moment on in which they have come down as far. But
// levels count on where people fall.
bool NpcController::JoinFall(Vec3 push, const Blow& blow) {
  constexpr float kHalfWidths[] = {0.55f, 0.33f, 0.2f};  // of the room; beside his cover he makes do with less
  constexpr float kLowestSeat = 0.4f;
  const SceneObject* const hips = BoneNode(HumanBone::Hips);
  if (MustFallAsEver() || curVehicle || !hips || Corpse::DepthInPool(*this) > 0) return false;
  const float height = animator->Object().ToLocal(hips->Position()).y;
  if (IsSeated(*animator) && height > kLowestSeat) return false;

  std::optional<DieDir> dir;
  for (const float halfWidth : kHalfWidths) {
    if (!dir) dir = DieDirWithRoom(Object(), push, halfWidth);
  }
  if (!dir) return false;
  // Only who stands can be thrown off his feet.
  const bool stands = MayFallByClip(*animator);
  Blow felt = blow;
  if (!stands) felt.damage = 0;
  ChangeAnim(ClipOfFall(*this, *dir, felt));
  const float moment = stands ? 0 : FallClip::MomentOfHeight(*animator, curAnimId, height);
  for (Animator* const figure : {animator.Get(), humanSkeleton ? humanSkeleton->animator.Get() : nullptr}) {
    if (figure) figure->Play("Die", moment);
  }
  return true;
}

bool NpcController::IsLimp() const { return npcModelCtrl && npcModelCtrl->state == RagdollState::Ragdolled; }

// Body and skeleton fall together, at their own pace in a world that the kill camera has slowed.
void NpcController::SetPaceOfDeath() {
  animator->speed = humanSkeleton->pace.animSpeed_Hited * KillMgr::RealTimePace();
  if (humanSkeleton->animator) humanSkeleton->animator->speed = animator->speed;
}

void NpcController::PlayXRayDeath(const Blow& blow) {
  if (!dieAnimXRay.empty()) return ChangeAnim(dieAnimXRay);
  const Ref<IPlayer> player = IPlayer::Current;
  const Vec3 shot = player ? Object().Position() - player->CurTransform().Position() : Object().Forward();
  if (JoinFall(shot, blow)) return;
  const bool fallsOff = curVehicle && curVehicle->HasSeats() && IsAstride(*animator);
  std::optional<DieDir> dir = IsUpright(*animator) && !fallsOff ? DieDirWithRoom(Object(), shot) : std::nullopt;
  // Limp, he might fall through the floor of what he rides in, and would be stuck in a pool.
  if (!dir && ((curVehicle && !fallsOff) || Corpse::DepthInPool(*this) > 0)) dir = DieDirOf(Object().Rotation(), shot);
  if (dir) return ChangeAnim(ClipOfFall(*this, *dir, blow));

  // No clip fits. Limp, he would part from his bones, and the slowed world wouldn't let him fall.
  Sag(blow.direction);
  After(Wait::Until([] { return !KillMgr::IsSlowMotion(); }),
        [this, blow] { GoLimp(NodeHitBy(blow), blow.direction, blow.force * kForceLeftAfterXRay); });
}

void NpcController::Sag(Vec3 push) {
  const Slump::Seat seat = curVehicle && curVehicle->HasSeats() ? Slump::Seat::Backrest : Slump::Seat::Open;
  Slump::Begin(*animator, push, seat);
  if (humanSkeleton && humanSkeleton->animator) Slump::Begin(*humanSkeleton->animator, push, seat);
}

// Whoever lives again gets a new body, which nothing must lay down.
void NpcController::ForgetCorpse() {
  const auto forget = [](Component* part) {
    if (part) Destroy(*part);
  };
  forget(Object().Find<Corpse>());
  forget(Object().Find<Tableau>());
  forget(Object().Find<Sinking>());
  forget(Object().Find<RestingHead>());
  forget(Object().Find<RestingLimbs>());
  forget(Object().Find<Adrift>());
  createDeadBlood = false;
  bleedsSince.reset();
}

// ---- The pool of blood, under one who was shot, has fallen far or was struck by something heavy

void NpcController::LogicDeadBlood() {
  const SceneObject* const part = BleedingPart(*this);
  if (!part || npcModelCtrl->state != RagdollState::Ragdolled) return;
  timerDeadBlood += Time().Delta();
  if (timerDeadBlood < kRestingInterval) return;

  timerDeadBlood = 0;
  const Vec3 wound = part->Position();
  if (Distance(std::exchange(prevPosHitPos, wound), wound) < kRestingDistance) Bleed();
}

void NpcController::OnAnimUpdate(int stateId, float progress) {
  const bool hasFallen = stateId == static_cast<int>(StateID::Die) && progress >= kFallenProgress;
  if (createDeadBlood && hasFallen) Bleed();
}

void NpcController::Bleed() {
  const SceneObject* const part = BleedingPart(*this);
  if (!part) return;
  // Who has been left out of the last picture leaves no blood in it.
  const std::vector<SkinnedMeshRenderer*> skins = Object().FindAllBelow<SkinnedMeshRenderer>();
  const bool isShown = std::ranges::any_of(skins, [](const SkinnedMeshRenderer* skin) { return skin->IsEnabled(); });
  if (!skins.empty() && !isShown) {
    createDeadBlood = false;
    return;
  }
  pool = NpcWounds::PlayPool(*this, part->Position());
  createDeadBlood = !pool;  // he may still fall from an edge
  if (!pool) return;
  // After a cut, it is as large as before.
  if (!bleedsSince) bleedsSince = Time().GameTime();
  const auto seconds = static_cast<float>(Time().GameTime() - *bleedsSince);
  if (seconds == 0) return;
  for (ParticleSystem* const blood : pool->Object().FindAllBelow<ParticleSystem>()) {
    blood->Simulate(seconds, WithChildren::No);
  }
}

float NpcController::HeightOfBlood(Vec3 place) const {
  return pool ? NpcWounds::HeightOfPool(*pool, place) : -kInfinity;
}

void NpcController::BleedHere() {
  if (pool) pool->Hide();
  if (pool || createDeadBlood) Bleed();
}
