/*
 * Plays one life of a participant: his pose, his covers, his shots and the damage he takes. The
 * states share one `timer`, which ChangeState sets back and which each Do method advances through
 * HasSpent to learn when to leave. Once he has a `killTarget`, Attack and Wait follow each other;
 * a hit during Seek leads through Hurt to StrikeBack or a new search. Changing cover only swaps
 * `place`, and RunToPlace covers the way in later ticks. OnFrame reads the animation that plays
 * and tells Bearing what to do with the gun.
 */
#include "game/modes/pvp/match/PvpVirtualPlayerCtrl.h"

#include <algorithm>
#include <functional>
#include <iterator>
#include <optional>
#include <utility>

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/Camera.h"
#include "engine/scene/Template.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/core/notifications/HitTargetShowAni.h"
#include "game/effects/FireLine.h"
#include "game/hud/EnemyHurtItem.h"
#include "game/hud/displays/CombatMarks.h"
#include "game/modes/pvp/match/Bearing.h"
#include "game/modes/pvp/match/BornPoint.h"
#include "game/modes/pvp/match/PvpVirtualPlayerEquipCtrl.h"
#include "game/npc/DiePosture.h"
#include "game/npc/Face.h"
#include "game/npc/HumanSkeleton.h"
#include "game/npc/NpcModelController.h"
#include "game/npc/NpcPropController.h"
#include "game/player/PlayerController.h"
#include "game/player/weapons/WeaponController.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/modes/PvpMgr.h"

namespace {

constexpr char kAlliedBody[] = "501";
constexpr char kEnemyBody[] = "502";
constexpr char kWaitAnim[] = "102";
constexpr char kHideAnim[] = "115";
// On his feet, and on one knee.
constexpr const char* kAimAnims[] = {"104", "113"};
// In the same order as the aiming ones, since `kneels` is the index into both: false gives his
// feet, true his knee.
constexpr const char* kFireAnims[] = {"301", "309"};
constexpr Vec3 kLensOfScope{0, 0.125f, 0.2f};  // from his grip
constexpr float kKneelingBarrel = 1.0f;        // its height
constexpr float kBeforeMuzzle = 1.3f;
constexpr char kRunAnim[] = "802";
constexpr char kHurtAnim[] = "601";
constexpr const char* kGuardAnims[] = {"103", "102"};  // up at his chest, or low and at ease
constexpr Face::Look kContent{.wide = 0.3f, .smile = 0.55f, .brows = 0.1f, .squint = 0.45f, .skew = 0.4f};
constexpr float kHeadCounts = 1.8f;  // times the body, and more in good armour
constexpr float kStunSeconds = 1;
constexpr float kPaceOfWounded = 0.75f;
constexpr float kArrived = 0.02f;     // metres
constexpr float kTurnsBack = 1.3f;    // before he arrives
constexpr float kWatched = 30;        // before him
constexpr float kRiseSeconds = 1.3f;  // up from his cover, before he fires again
constexpr float kFeetToChest = 1.2f;
constexpr float kFlightSeconds = 0.3f;  // of every bullet
constexpr float kGlintMetres = 1.5f;    // across, at its brightest
constexpr float kLeastGlint = 0.075f;   // of the picture's height; half of that are its fine rays
constexpr float kMiddleOfScope = 1.5f;  // degrees
constexpr float kGlintOfFound = 0.3f;   // there it has told where he is, and leaves his face free

}  // namespace

// ---- A life

void PvpVirtualPlayerCtrl::OnCreate() {
  NpcController::OnCreate();
  npcFSMMgr.emplace(*this);
  // OnFrame, Init and RunSpeed use it without a check, so it has to exist before any of them runs.
  bearing = &Object().Add<Bearing>();
}

void PvpVirtualPlayerCtrl::OnFrame() {
  NpcController::OnFrame();
  FitGlint();
  const auto plays = [this](const char* anim) { return curAnimId == anim; };
  bearing->fires = std::ranges::any_of(kFireAnims, plays);
  // Firing counts as aiming, too, so the gun stays on its target as 104 gives way to 301.
  bearing->aims = bearing->fires || std::ranges::any_of(kAimAnims, plays);
  bearing->target = Target();
  bearing->runs = plays(kRunAnim);
  bearing->holdsForeEnd = !plays(kHurtAnim);
}

// For the player this is the place of his camera, so the gun points straight at the eye that looks
// back. For anybody else it is 1.2 m above his feet.
std::optional<Vec3> PvpVirtualPlayerCtrl::Target() const {
  if (!killTarget) return std::nullopt;
  const auto* const player = killTarget->Find<PlayerController>();
  if (player && player->playerCamera) return player->playerCamera->Object().Position();
  return killTarget->Position() + Vec3::Up * kFeetToChest;
}

void PvpVirtualPlayerCtrl::Cast(const Player& record, const PvpAIEntity& row, PvpCamp side) {
  player = record;
  aiEntity = row;
  camp = side;
  npcEntityId = side == PvpCamp::Allied ? kAlliedBody : kEnemyBody;
  propId = GetPropIdByWeapon(record.weapon);
  // The hash of his name picks one of the two poses, so he holds his rifle the same way in every
  // round without anything being stored.
  lookAround.guardAnim = kGuardAnims[std::hash<std::string>()(record.nickname) % std::size(kGuardAnims)];
}

void PvpVirtualPlayerCtrl::Init() {
  HideHpBar();
  bearing->hasWon = false;
  NpcController::Init();
}

void PvpVirtualPlayerCtrl::StandOn(SceneObject& point) {
  place = &point;
  // ChangeCover and MoveOn leave this as it is, so behind his next cover he still turns towards
  // the same spot.
  watched = point.Position() + point.Rotation() * Vec3::Forward * kWatched;
  Object().SetPose(point.Position(), point.Rotation());
}

void PvpVirtualPlayerCtrl::InitHp() { curHp = maxHp = aiEntity.hp; }

void PvpVirtualPlayerCtrl::LoadModel() {
  NpcController::LoadModel();
  SceneObject* const suit =
      npcModel ? CloneTemplate("Prefabs/Player/Skin/Player_Virtual_New", npcModel.Get()) : nullptr;
  if (!suit) return;
  equipCtrl = suit->Find<PvpVirtualPlayerEquipCtrl>();
  equipCtrl->Init(player.equipEntityList, camp, player.nickname);
  const float height = PvpMgr::Instance().DuellistOf(player.nickname).height;
  // Multiplies the scale that is there instead of replacing it: a height of 1.05 on a scale of 2
  // gives 2.1. The skeleton gets the same factor, to stay in proportion.
  npcModel->SetLocalScale(npcModel->LocalScale() * height);
  if (humanSkeleton) humanSkeleton->Object().SetLocalScale(humanSkeleton->Object().LocalScale() * height);
}

void PvpVirtualPlayerCtrl::InitAction() {
  // OnFrame tells from this id whether he aims, fires or runs, so that of the last life must not
  // linger.
  curAnimId.clear();
  ChangeState(StateID::Idle);
}

void PvpVirtualPlayerCtrl::MissionStateChangedCallback(MissionState oldState, MissionState state) {
  // Only the step from Briefing starts the hunt. A return to Sniping from another state doesn't
  // throw him back to Seek.
  if (oldState == MissionState::Briefing && state == MissionState::Sniping) ChangeState(StateID::Seek);
  if (oldState == MissionState::Sniping && IsAlive()) KeepAim();  // nobody ticks him now
}

// Where his cover is too high for one who kneels, he stands: or his barrel would come through it, and nobody saw him.
void PvpVirtualPlayerCtrl::Rise() {
  const Vec3 grip = Object().Position() + Vec3::Up * kKneelingBarrel;
  const Vec3 front = grip + Object().Forward() * kBeforeMuzzle;
  // A wall 1.1 m high just before him stops the ray at 1 m, so he stands; one of 0.9 m lets it
  // pass and he stays on his knee. Once stopped, he remains standing in the next frames unless
  // StaysLow asks for the knee.
  kneels = (kneels || StaysLow()) && !Physics().Between(grip, front, LayerMask::Of({Layer_Scene}));
  ChangeAnim(kAimAnims[kneels]);
}

// However far he is, the player sees it from the hip, too, and whole: the sides of a window don't cut it.
void PvpVirtualPlayerCtrl::FitGlint() {
  const PlayerController* const player = MissionCtrl::Current() ? MissionCtrl::Current()->PlayerCtrl() : nullptr;
  const NpcPropController* const held = npcModelCtrl ? npcModelCtrl->curPropCtrl.Get() : nullptr;
  // Also guards the call below: IsBeforeScope uses the current mission without asking whether
  // there is one.
  if (!player || !player->playerCamera || !held || !held->propModel) return;
  constexpr float kShrinking = 3;  // per second
  shareOfGlint =
      MoveTowards(shareOfGlint, IsBeforeScope(kMiddleOfScope) ? kGlintOfFound : 1, kShrinking * Time().Delta());
  // Where the picture is 40 m high, 0.075 of it is 3 m, so the star is scaled by 2. Where it is 10
  // m high, that would be 0.75 m, and the 1.5 m hold. Once he is found, the share of 0.3 takes
  // even those down to 0.45 m.
  const float metres = std::max(kGlintMetres, kLeastGlint * player->HeightOfView(Object().Position())) * shareOfGlint;
  SceneObject& star = glint->Object();
  star.SetLocalScale(Vec3::One * (metres / kGlintMetres));
  // Half its width nearer to the viewer, so that his own head and rifle don't cut into it.
  star.SetPosition(
      MoveTowards(held->propModel->ToWorld(kLensOfScope), player->playerCamera->Object().Position(), metres / 2));
}

void PvpVirtualPlayerCtrl::KeepAim() {
  kneels = false;
  ChangeAnim(kAimAnims[0]);
}

void PvpVirtualPlayerCtrl::Triumph() {
  bearing->hasWon = true;
  ChangeAnim(lookAround.guardAnim);
  if (!npcModelCtrl) return;
  Face& face = npcModelCtrl->Object().FindOrAdd<Face>();
  face.isInPain = false;
  face.atEase = kContent;
}

// ---- Being hit

Blow PvpVirtualPlayerCtrl::Suffer(Blow blow) {
  const bool isShot = blow.hitType == HitType::Bullet;
  if (isShot && blow.hitPos == HitPos::Head) {
    // A blow of 10 to the head with a bonus of 100 becomes 10 * 1.8 * 2 = 36.
    blow.damage *=
        kHeadCounts * (1 + EquipmentManager::Instance().GetBonusByType(AttributeprimeType::暴击伤害百分比) / 100);
  }
  // Stops at zero: 30 points and a blow of 50 leave 0. The old value is kept for the bar, and the
  // blow returned still says 50.
  const float oldHp = std::exchange(curHp, std::max(0.0f, curHp - blow.damage));
  SetCurHitType(blow.hitType);
  CurHitPos = blow.hitPos;

  if (!marks.health) AddHpBar();
  UpdateHpBar(oldHp);
  if (isShot) {
    ShowDamage(blow);
    EngineNotifications::RaiseHitTargetAction();
  }
  if (IsAlive()) {
    glint->Stop();
    bearing->Wince(blow);
  } else {
    glint->Clear();
    GameObjectUtil::SetLayer(Object(), Layer_Dead);
  }
  return blow;
}

// A hit while he waits or attacks costs him health but doesn't break his rhythm.
void PvpVirtualPlayerCtrl::Flinch() {
  if (CurState() == StateID::Seek) ChangeState(StateID::Hurt);
}

void PvpVirtualPlayerCtrl::OnDead(const Blow& blow) {
  // Worked out before the base class acts, while he still stands. A fall to the right gives the
  // rifle -1, any other 1.
  const bool fallsRight = DieDirWithRoom(Object(), blow.direction) == DieDir::Right;
  if (npcModelCtrl->curPropCtrl) npcModelCtrl->curPropCtrl->slipsAside = fallsRight ? -1 : 1;
  NpcController::OnDead(blow);
  ChangeState(StateID::Die);
}

void PvpVirtualPlayerCtrl::AddHpBar() {
  // Without a display `marks.health` stays empty, and Suffer tries again at the next blow.
  if (!CombatMarks::Open) return;
  CombatMarks& hud = *CombatMarks::Open;
  marks.health =
      camp == PvpCamp::Enemy ? hud.ShowEnemyHurtItem(maxHp, *barAnchor) : hud.ShowMateHurtItem(maxHp, *barAnchor);
}

void PvpVirtualPlayerCtrl::HideHpBar() {
  if (marks.health) marks.health->Hide();
}

// ---- The states

void PvpVirtualPlayerCtrl::ChangeState(StateID state) {
  // Set back before the switch, so the new state starts from zero. Going from Seek to Seek passes
  // here, too, and so begins a whole new search.
  timer = 0;
  isUp = false;
  npcFSMMgr->ChangeState(state);
}

void PvpVirtualPlayerCtrl::OnIdle() { ChangeAnim(kWaitAnim); }

void PvpVirtualPlayerCtrl::Seek(float dt, StateID found) {
  // Adds to the timer, so it may be asked only once a tick. Time spent running counts as well.
  if (HasSpent(dt, seekDuration)) {
    SeekTarget();
    return ChangeState(killTarget ? found : StateID::Seek);
  }
  if (!IsInPlace()) {
    RunToPlace();
    // Asked again after the step, so Arrive is called once, in the tick in which he gets there.
    if (IsInPlace()) Arrive();
  } else if (StaysLow()) {
    ChangeAnim(kHideAnim);
  } else if (lookAround.Step(*this, dt, DaresToLook())) {
    MoveOn();
  }
}

bool PvpVirtualPlayerCtrl::IsBeforeScope(float degrees) const {
  const PlayerController* const player = MissionCtrl::Current()->PlayerCtrl();
  if (!player || !player->IsAlive() || !player->weaponCtrl) return false;
  if (player->weaponCtrl->CurState() != WeaponState::Open) return false;
  const SceneObject& eye = player->playerCamera->Object();
  // Both directions are flattened, so it doesn't matter how high he stands. At 40 m, 1.5 degrees
  // are about a metre to either side.
  return Angle(Flat(Object().Position() - eye.Position()), Flat(eye.Forward())) < degrees;
}

// ---- His covers

SceneObject* PvpVirtualPlayerCtrl::NextCover() const {
  const BornPoint* const point = place ? place->Find<BornPoint>() : nullptr;
  return point ? point->nextCover.Get() : nullptr;
}

void PvpVirtualPlayerCtrl::ChangeCover() {
  SceneObject* const next = NextCover();
  if (next && MayRunTo(next->Position())) place = next;
}

bool PvpVirtualPlayerCtrl::IsInPlace() const {
  // Having no place counts as being there, which is why RunToPlace can use `place` without a
  // check.
  return !place || Distance(Object().Position(), place->Position()) < kArrived;
}

float PvpVirtualPlayerCtrl::RunSpeed() const { return bearing->IsWounded() ? runSpeed * kPaceOfWounded : runSpeed; }

void PvpVirtualPlayerCtrl::RunToPlace() {
  const Vec3 position = Object().Position();
  const Vec3 goal = place->Position();
  ChangeAnim(kRunAnim);
  RotateToTarget(Distance(position, goal) < kTurnsBack ? watched : goal, rotateSpeed);
  // Moves by the time of the frame, so a second call in the same frame would double his pace.
  // MoveTowards ends on the goal and doesn't overshoot.
  Object().SetPosition(MoveTowards(position, goal, RunSpeed() * Time().Delta()));
}

// Unless his time to find somebody would come on the way.
void PvpVirtualPlayerCtrl::MoveOn() {
  SceneObject* const next = NextCover();
  // With 8 s to seek, 4 s gone and 12 m to run, he goes at 4 m/s, since 4 + 3 is less than 8.
  // Wounded, at 3 m/s, he would need all 8 and stays.
  if (next && MayRunTo(next->Position()) &&
      timer + Distance(Object().Position(), next->Position()) / RunSpeed() < seekDuration)
    place = next;
}

void PvpVirtualPlayerCtrl::TakeCover(float seconds) {
  if (!IsInPlace()) return RunToPlace();
  // Relies on the caller having advanced the timer. With 4 s he crouches for 2.7 and is up for the
  // rest; with less than 1.3 s he rises at once.
  isUp = timer > seconds - kRiseSeconds && HasTarget();
  if (isUp) {
    Rise();
  } else {
    ChangeAnim(kHideAnim);
  }
  if (killTarget) RotateToTarget(killTarget->Position(), rotateSpeed);
}

// ---- His shots

void PvpVirtualPlayerCtrl::Fire(std::function<void()> onArrival) {
  isLoaded = true;
  npcModelCtrl->hitCallback = std::move(onArrival);
  ChangeAnim(kFireAnims[kneels]);
}

void PvpVirtualPlayerCtrl::OnAttack() {
  glint->Stop();
  // The target may be gone by the time the bullet arrives, and so may he. HitTarget counts on
  // there being one, so both are checked then and not now.
  Fire([self = Ref(this)] {
    if (self && self->killTarget) self->HitTarget();
  });
}

bool PvpVirtualPlayerCtrl::TakeShot() {
  // The exchange comes first so that the shot is used up even if he is dead. A second call for the
  // same attack gives false.
  const bool fires = std::exchange(isLoaded, false) && IsAlive();
  if (fires) ShowStreak();
  return fires;
}

void PvpVirtualPlayerCtrl::ShowStreak() {
  const SceneObject* const gun = npcModelCtrl->curPropCtrl ? npcModelCtrl->curPropCtrl->Muzzle() : nullptr;
  if (!gun || !killTarget) return;
  if (!streak) {
    const SceneObject* const made = CloneTemplate(Format("Prefabs/Bullet/FireLine_{0}", camp));
    if (!made) return;
    streak = made->Find<FireLine>();
  }
  const Vec3 muzzle = gun->Position();
  const Vec3 chest = killTarget->Position() + Vec3::Up * kFeetToChest;
  // The speed follows from the distance, so each streak takes 0.3 s: 200 m/s over 60 m, 100 m/s
  // over 30 m.
  streak->flySpeed = Distance(muzzle, chest) / kFlightSeconds;
  streak->Init(muzzle, chest, {});
}

void PvpVirtualPlayerCtrl::HitPlayer(PlayerController& victim, HitType type) {
  const Vec3 point = victim.Object().Position();
  const float oldHp = victim.curHp;
  victim.OnHit({.damage = aiEntity.damage,
                .point = point,
                .direction = Normalize(point - Object().Position()),
                .hitType = type,
                .attacker = this});
  // Compares health before and after, so a hit that took nothing doesn't point to him, nor does
  // one that killed.
  if (victim.IsAlive() && victim.curHp < oldHp) ShowAsAttacker();
}

void PvpVirtualPlayerCtrl::DoAttack(float dt) {
  if (HasSpent(dt, attackSeconds)) return ChangeState(StateID::Wait);
  if (killTarget) RotateToTarget(killTarget->Position(), rotateSpeed);
}

void PvpVirtualPlayerCtrl::OnWait() {
  // Drawn here for the shot that ends this wait. Rise may still overrule it where the cover is too
  // high.
  kneels = Random().Range(0.0f, 1.0f) < shareOfKneeling;
  if (!StaysLow() && Random().Range(0.0f, 1.0f) < shareOfMoves) ChangeCover();
  ChangeAnim(kHideAnim);
}

void PvpVirtualPlayerCtrl::DoWait(float dt) {
  // HasTarget is asked only now, so whoever lost his target during the pause goes back to seeking.
  if (HasSpent(dt, aiEntity.atkInterval)) return ChangeState(HasTarget() ? StateID::Attack : StateID::Seek);
  TakeCover(aiEntity.atkInterval);
}

void PvpVirtualPlayerCtrl::OnHurt() { ChangeAnim(kHurtAnim); }

void PvpVirtualPlayerCtrl::DoHurt(float dt) {
  if (!HasSpent(dt, kStunSeconds)) return;
  // Odds of 30 make him strike back about three times in ten, odds of 0 never.
  ChangeState(Random().Range(0, 100) < aiEntity.strikeBackOdds ? StateID::StrikeBack : StateID::Seek);
}

void PvpVirtualPlayerCtrl::DoStrikeBack(float dt) {
  const bool isTime = HasSpent(dt, aiEntity.strikeBackInterval);
  // Being on the way holds the shot back: with an interval of 2 s and a run of 3, he attacks once
  // he has arrived.
  if (!isTime || !IsInPlace()) return TakeCover(aiEntity.strikeBackInterval);
  ChangeState(killTarget ? StateID::Attack : StateID::Seek);
}
