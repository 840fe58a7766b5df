/*
 * Plays one computer-controlled member of either side. He seeks a target that the match picks,
 * aims and fires, and what he hits goes through the victim's own handling of hits. A death is
 * reported to the match through `DieCallback`, while `CountKillOf` credits the killer. The longer
 * `Init` ties him to match, record and side and must come first; a revival repeats only the
 * shorter one and then calls `Relive`, so his kills and deaths carry over. Mates also keep out of
 * the player's way: they fade, stay low and don't cross his scope.
 */
#include "game/modes/pvp/match/PvpMultiVirtualPlayerCtrl.h"

#include <utility>

#include "engine/animation/HumanBone.h"
#include "engine/base/Random.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "game/core/AudioManager.h"
#include "game/core/ConstsHelper.h"
#include "game/core/Layers.h"
#include "game/core/notifications/ClearUnloadedProp.h"
#include "game/effects/HighlightingCtrl.h"
#include "game/effects/HighlightingMgr.h"
#include "game/hud/displays/CombatMarks.h"
#include "game/modes/pvp/match/PvpMultiCtrl.h"
#include "game/modes/pvp/match/PvpPlayerCtrl.h"
#include "game/modes/pvp/match/PvpRules.h"
#include "game/modes/pvp/match/PvpScoreInfoPanel.h"
#include "game/modes/pvp/match/PvpVirtualPlayerEquipCtrl.h"
#include "game/npc/NpcInvincible.h"
#include "game/npc/NpcWounds.h"
#include "game/player/weapons/WeaponController.h"
#include "game/ui/FairyUIManager.h"

namespace {

constexpr float kOutlineSeconds = 3;
constexpr float kSecondsOfWarning = 1.3f;
constexpr float kNearPlayer = 25;   // metres
constexpr float kBesideSight = 15;  // degrees
constexpr float kInLineOfFire = 3;
constexpr float kSecondsUntilBodyVanishes = 2;
constexpr float kSecondsUntilKillSound = 0.3f;
constexpr float kSecondsUntilPraise = 0.8f;

// Counts down, and says whether it has just run out.
bool RunsOut(float& seconds) { return seconds > 0 && (seconds -= Time().Delta()) <= 0; }

}  // namespace

PvpMultiVirtualPlayerCtrl::PvpMultiVirtualPlayerCtrl() : PvpVirtualPlayerCtrl(/*attackSeconds=*/0.7f) {}

// ---- A life

void PvpMultiVirtualPlayerCtrl::Init(PvpMultiCtrl& match, const Player& record, const PvpAIEntity& row, PvpCamp side) {
  ctrl = &match;
  // Has to precede `Init`, which picks the outline's colour by the side.
  Cast(record, row, side);
  Init();
}

void PvpMultiVirtualPlayerCtrl::Init() {
  PvpVirtualPlayerCtrl::Init();
  // The saved materials belong to the former body and must not be put on the new one.
  solidParts.clear();
  const HighlightingMgr& outlines = HighlightingMgr::Instance();
  if (hlCtrl) hlCtrl->Init(camp == PvpCamp::Allied ? outlines.alliedColor : outlines.enemyColor);
}

void PvpMultiVirtualPlayerCtrl::Relive() {
  // Only the kills of this life start again; `killNum` runs on for the standings.
  killsOfLife = 0;
  invincibleSeconds = PvpRules::kInvincibleSeconds;
  if (camp == PvpCamp::Allied) {
    ShowOutline();  // a shield would only hide what lies behind him
  } else if (equipCtrl) {
    equipCtrl->invincibleCtrl->ShowInvincibleEffect();
  }
  ChangeState(StateID::Seek);
}

void PvpMultiVirtualPlayerCtrl::OnFrame() {
  PvpVirtualPlayerCtrl::OnFrame();
  // The countdown stands first in the condition, so that it goes on even without `equipCtrl`.
  if (RunsOut(invincibleSeconds) && equipCtrl) equipCtrl->invincibleCtrl->HideInvincibleEffect();
  if (RunsOut(outlineSeconds)) HandleOutline(false);
  if (camp == PvpCamp::Allied) FadeBeforeScope();
}

void PvpMultiVirtualPlayerCtrl::FadeBeforeScope() {
  const bool isBefore = IsAlive() && IsNearPlayer() && IsBeforeScope(kBesideSight);
  if (isBefore) HideHpBar();
  // Saved materials mean that he is faded now. Work is done only when that state has to change,
  // not on every frame.
  if (!npcModel || isBefore == !solidParts.empty()) return;
  // A faded mate casts no shadow, and neither does a dead one, although his materials are put
  // back.
  SetShadowVisable(IsAlive() && !isBefore);
  // The exchange empties the list before anything is restored, which marks him as solid again.
  // Parts that no longer exist are passed over.
  for (auto& [part, materials] : std::exchange(solidParts, {})) {
    if (part) part->sharedMaterials = std::move(materials);
  }
  if (!isBefore) return;
  const auto glimmer = std::make_shared<Material>("Glimmer");
  glimmer->SetColor("_FresnerColor", HighlightingMgr::Instance().alliedColor);
  for (Renderer* const part : npcModel->FindAllBelow<Renderer>()) {
    if (!part->CastsShadows()) continue;  // smoke and flashes
    // One entry for each material the part had, so that it fades as a whole. The exchange below
    // saves the originals.
    std::vector<std::shared_ptr<Material>> faded(part->sharedMaterials.size(), glimmer);
    solidParts.emplace_back(part, std::exchange(part->sharedMaterials, std::move(faded)));
  }
}

// ---- Being hit

// Nor does he fall while the player looks at him who has shot him.
bool PvpMultiVirtualPlayerCtrl::IsInvincible() const { return invincibleSeconds > 0 || ctrl->IsInOwnFall(*this); }

void PvpMultiVirtualPlayerCtrl::OnHit(const Blow& dealt) {
  if (!IsAlive() || !MissionCtrl::IsSniping()) return;
  // Tells the player's shots from those of the participants, which `HitTarget` sends as
  // `HitType::Npc`.
  const bool isPlayers = dealt.hitType == HitType::Bullet;
  if (isPlayers) {
    // Decided at the moment of the hit, since his protection may have run out by the time the
    // tracer arrives.
    const bool wounds = camp == PvpCamp::Enemy && !IsInvincible();
    AfterTracer(dealt.point, [wounds, point = dealt.point] {
      if (wounds) NpcWounds::PlayImpact(point);
    });
    // The player can't hurt his mates: he gets a warning, and the blow ends here.
    if (camp == PvpCamp::Allied) {
      return ctrl->pvpScoreInfoPanel->ShowWarningText("pvpwarning3_key", PvpScoreInfoPanel::Warning::Passing);
    }
    if (IsInvincible()) FairyUIManager::Instance().ShowTipWindow("Invincible_key");
  }
  if (IsInvincible()) return;

  // From here on `IsAlive` tells the outcome of this blow, and a death by the player's bullet gets
  // its own treatment.
  const Blow blow = Suffer(dealt);
  if (IsAlive()) {
    Flinch();
    ShowOutline();
  } else if (isPlayers) {
    FallToPlayer(blow);
  } else {
    OnDead(blow);
  }
}

void PvpMultiVirtualPlayerCtrl::ShowOutline() {
  // A further call starts the three seconds again and doesn't add to them.
  outlineSeconds = kOutlineSeconds;
  if (hlCtrl) hlCtrl->Show(Outline::Fade::No);
}

void PvpMultiVirtualPlayerCtrl::FallToPlayer(const Blow& blow) {
  DieOfBullet(blow);
  // Credits the player alone; the point for his side comes through `DieCallback`.
  ctrl->CountSelfKill(player, blow.hitPos);
  ctrl->talk.CommentOn(*this, /*killer=*/nullptr);
  ctrl->selfCtrl->SeeFall(*this);
  // Nothing lies over his fall.
  After(Wait::Seconds(kSecondsUntilPraise), [blow] { CombatMarks::ShowKillTipList(blow.hitType, blow.hitPos); });
  After(Wait::Seconds(kSecondsUntilKillSound), [] { AudioManager::Instance().PlaySound(GameSound::KillAI); });
}

void PvpMultiVirtualPlayerCtrl::OnDead(const Blow& blow) {
  PvpVirtualPlayerCtrl::OnDead(blow);
  ++dieNum;
  // Comes last, so that the match finds his death already counted when it puts him in line for a
  // revival.
  DieCallback(*this);
}

void PvpMultiVirtualPlayerCtrl::DoDie(float dt) {
  // The second condition lets the clean-up run only once per death. Two seconds are well within
  // the five until the revival, so the old body is gone before the next one comes.
  if (!HasSpent(dt, kSecondsUntilBodyVanishes) || !npcModel->IsActive()) return;
  npcModel->SetActive(false);
  ForgetCorpse();
  HideHpBar();
  EngineNotifications::RaiseClearUnloadedProp(this);
}

// ---- Attacking

bool PvpMultiVirtualPlayerCtrl::IsNearPlayer() const {
  return Distance(Object().Position(), ctrl->selfCtrl->Object().Position()) < kNearPlayer;
}

bool PvpMultiVirtualPlayerCtrl::StaysLow() const {
  // Near the player or within three degrees of his line of sight, a standing mate would block his
  // shot. Opponents are never held down by this.
  return camp == PvpCamp::Allied && (IsNearPlayer() || IsBeforeScope(kInLineOfFire));
}

// A mate doesn't run across the player's scope.
bool PvpMultiVirtualPlayerCtrl::MayRunTo(Vec3 place) const {
  constexpr float kInView = 60;
  if (camp != PvpCamp::Allied || !IsBeforeScope(kInView)) return true;
  const SceneObject& eye = ctrl->selfCtrl->playerCamera->Object();
  // Signed distance to the right of the player's eye. The product is positive only if both points
  // lie on the same side: from -4 to -1 he may run, from -4 to 2 he would cross the view.
  const auto aside = [&](Vec3 point) { return Dot(point - eye.Position(), eye.Right()); };
  return aside(Object().Position()) * aside(place) > 0;
}

void PvpMultiVirtualPlayerCtrl::OnSeek() {
  // Each search draws its own length, and the first has a range of its own.
  seekDuration = firstSeek ? Random().Range(aiEntity.seekDurationMin, aiEntity.seekDurationMax)
                           : Random().Range(aiEntity.reSeekDurationMin, aiEntity.reSeekDurationMax);
  lookAround.Rise(*this);
}

void PvpMultiVirtualPlayerCtrl::SeekTarget() {
  // A search that a hit has cut short doesn't count as the first.
  if (CurState() == StateID::Seek) firstSeek = false;
  // Can be null, or the player while he is dead; `HasTarget` sorts out both.
  killTarget = ctrl->GetTarget(camp == PvpCamp::Enemy ? PvpCamp::Allied : PvpCamp::Enemy);
}

bool PvpMultiVirtualPlayerCtrl::IsAfterPlayer() const { return killTarget && killTarget->Find<PvpPlayerCtrl>(); }

void PvpMultiVirtualPlayerCtrl::OnAim() {
  kneels = false;
  Rise();
}

void PvpMultiVirtualPlayerCtrl::DoAim(float dt) {
  // The glint from `Rise` gives the player 1.3 seconds to react. Against another participant there
  // is no such delay.
  if (HasSpent(dt, IsAfterPlayer() ? kSecondsOfWarning : 0)) return ChangeState(StateID::Attack);
  RotateToTarget(killTarget->Position(), rotateSpeed);
}

void PvpMultiVirtualPlayerCtrl::Rise() {
  PvpVirtualPlayerCtrl::Rise();
  // Only the player is warned by a glint, so the target must be chosen before he rises.
  if (IsAfterPlayer()) Glint();
}

bool PvpMultiVirtualPlayerCtrl::HasTarget() const {
  // Asked through the interface that the player and the participants share, so one check serves
  // for both.
  const IPvpPlayer* const target = killTarget ? killTarget->Find<IPvpPlayer>() : nullptr;
  return target && target->IsAlive();
}

void PvpMultiVirtualPlayerCtrl::HitTarget() {
  // Needs a target, as nothing here tests `killTarget` for null. The player takes his hits by a
  // path of his own.
  if (auto* const self = killTarget->Find<PvpPlayerCtrl>()) return HitPlayer(*self, HitType::Npc);
  auto* const other = killTarget->Find<PvpMultiVirtualPlayerCtrl>();
  const SceneObject* const chest = other && other->IsAlive() ? other->BoneNode(HumanBone::Spine) : nullptr;
  if (!chest) return;
  // Place and vulnerability are noted before the blow, which may kill him and change both.
  const Vec3 wound = chest->Position();
  const bool isHurt = !other->IsInvincible();
  // Named with its class because the `OnHit` of this class hides the overload that takes a
  // callback. The callback books the kill and lets the team comment on it.
  other->NpcController::OnHit({.damage = aiEntity.damage,
                               .point = chest->Position(),
                               .collider = chest->Find<Collider>(),
                               .force = ConstsHelper::NpcBulletForce,
                               .direction = Normalize(Flat(chest->Position() - Object().Position())),
                               .hitType = HitType::Npc},
                              [&](NpcController&) {
                                CountKillOf(other->player);
                                ctrl->talk.CommentOn(*other, this);
                              });
  // A survivor shows a graze and a dead man the full impact; one who was protected shows neither.
  if (isHurt) other->IsAlive() ? NpcWounds::PlayGraze(wound) : NpcWounds::PlayImpact(wound);
  // The target of an opponent is a mate of the player's, so only mates who are still alive and can
  // be hurt call for help.
  if (camp == PvpCamp::Enemy && other->IsAlive() && !other->IsInvincible()) ctrl->talk.CallForHelp(*other, *this);
}

void PvpMultiVirtualPlayerCtrl::CountKillOf(const Player& victim) {
  // Both counts go up before `AnnounceKill`, which rebuilds the standings from them. `HitTarget`
  // comes here for participants, and the match itself when the player was the victim.
  ++killNum;
  ++killsOfLife;
  ctrl->AnnounceKill(player, victim, camp);
  if (camp == PvpCamp::Enemy) ctrl->talk.WatchFor(*this);
}
