/*
 * Carries the player through one life of a match. Init notes the mode and his record and clones a
 * body for his equipment, OnStart turns tier and suit into hit points, and OnHit wears them down
 * until Die passes the view to the body's camera. The spectator and the applause then use that
 * same camera, so without a body they do nothing. Init has to come before OnStart, which reads the
 * mode.
 */
#include "game/modes/pvp/match/PvpPlayerCtrl.h"

#include <algorithm>

#include "engine/render/Camera.h"
#include "engine/scene/Template.h"
#include "game/combat/Blow.h"
#include "game/core/AudioManager.h"
#include "game/core/GameManager.h"
#include "game/core/notifications/PlayerInjured.h"
#include "game/core/notifications/PvpPlayerDie.h"
#include "game/data/rows/PvpRankEntity.h"
#include "game/mission/MissionDirector.h"
#include "game/modes/pvp/match/FallenRival.h"
#include "game/modes/pvp/match/PvpRules.h"
#include "game/modes/pvp/match/PvpScoreInfoPanel.h"
#include "game/modes/pvp/match/PvpVirtualPlayerEquipCtrl.h"
#include "game/modes/pvp/match/Spectator.h"
#include "game/player/PvpRealPlayerEquipCtrl.h"
#include "game/player/cameras/SightCtrl.h"
#include "game/player/weapons/WeaponController.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/modes/PvpMgr.h"
#include "game/progression/modes/RankMgr.h"
#include "game/progression/weapons/WeaponManager.h"

namespace {

constexpr float kSecondsUntilHudReturns = 0.5f;

Player RecordOfSelf(PvpMode mode) {
  GameManager& settings = GameManager::Instance();
  Player self;
  self.uid = settings.UID();
  self.nickname = settings.NickName();
  self.country = ToText(settings.CountryId());
  self.weapon = WeaponManager::Instance().curWeaponID;
  self.winnum = self.playnum = self.rank = 1;
  self.score = PvpMgr::GetScore(mode);
  self.level = PvpMgr::GetLevel(mode);
  self.info = RankMgr::GetUserInfo();
  self.equipEntityList = EquipmentManager::Instance().GetCurEquipmentEntityList();
  return self;
}

}  // namespace

void PvpPlayerCtrl::Init(PvpMode mode, SceneObject& modelContainer, SceneObject& bornPoint) {
  pvpMode = mode;
  CurBornPoint = &bornPoint;
  player = RecordOfSelf(mode);
  TryCreateEquip(modelContainer);
}

void PvpPlayerCtrl::TryCreateEquip(SceneObject& modelContainer) {
  // Without equipment there is no body: HasBody stays false, and the steps that need its camera
  // return early.
  if (player.equipEntityList.empty()) return;
  SceneObject* const body = CloneTemplate("Prefabs/Player/Skin/Player_Real_New", &modelContainer);
  if (!body) return;
  body->SetPose(CurBornPoint->Position(), CurBornPoint->Rotation());
  equipCtrl = body->Find<PvpRealPlayerEquipCtrl>();
  equipCtrl->Init(player.equipEntityList, PvpVirtualPlayerEquipCtrl::OwnHead(player.equipEntityList).get());
  PvpVirtualPlayerEquipCtrl::DyeFigure(*body, CurCamp(), player.nickname);
}

void PvpPlayerCtrl::OnStart() {
  if (pvpMode == PvpMode::Multi) OnInvincible();
  const PvpRankEntity* const tier = PvpMgr::GetPvpRankEntity(pvpMode);
  // Without a row for his tier, the hit points he already has are the base for his suit.
  maxHp = EquipmentManager::Instance().HitPointsOf(tier ? static_cast<float>(tier->playerHp) : maxHp);
  curHp = maxHp;
  PlayerController::OnStart();
}

void PvpPlayerCtrl::OnDestroy() {
  // The body hangs under the container given to Init, so it is removed here by hand.
  if (equipCtrl) Destroy(equipCtrl->Object());
}

void PvpPlayerCtrl::OnInvincible() {
  invincibleSeconds = PvpRules::kInvincibleSeconds;
  if (PvpScoreInfoPanel::Instance) PvpScoreInfoPanel::Instance->ShowBarInvincible(true);
}

void PvpPlayerCtrl::OnFrame() {
  PlayerController::OnFrame();
  if (!IsInvincible()) return;
  invincibleSeconds -= Time().Delta();
  // Reached in the one frame in which the time runs out; later frames return above, so the bar is
  // hidden once.
  if (!IsInvincible() && PvpScoreInfoPanel::Instance) PvpScoreInfoPanel::Instance->ShowBarInvincible(false);
}

void PvpPlayerCtrl::OnHit(const Blow& blow) {
  // Asking for life here also keeps a second blow from running Die again.
  if (IsInvincible() || !IsAlive() || !MissionCtrl::IsSniping()) return;
  if (fallenRival && fallenRival->IsWatched()) return;
  curHp = std::max(0.0f, curHp - EquipmentManager::Instance().DamageThrough(blow.damage));
  // Death is dealt with before the injury is announced, so whoever hears of the injury finds him
  // dead already.
  if (!IsAlive()) Die(blow.attacker.Get());
  EngineNotifications::RaisePlayerInjured();
}

void PvpPlayerCtrl::Die(NpcController* shooter) {
  // Or a scope that is on its way up would narrow the view in which he sees his killer.
  if (weaponCtrl) weaponCtrl->SetCross(0);
  if (sightCtrl) sightCtrl->CutAway();
  AudioManager::Instance().PlaySound(GameSound::PlayerDie);
  EngineNotifications::RaisePvpPlayerDie();
  // The listeners come before the body takes over the view: a `killer` that they set is the one
  // passed on below.
  OnDie(shooter);
  if (!equipCtrl) return;
  playerCamera->SetEnabled(false);
  equipCtrl->OnDie(killer.Get());
  equipCtrl->DropWeapon(player.weapon);
}

void PvpPlayerCtrl::SeeFall(NpcController& rival) {
  if (!equipCtrl || !IsAlive()) return;
  // One component on the body's camera serves each rival he fells in this life.
  fallenRival = &equipCtrl->m_Camera->Object().FindOrAdd<FallenRival>();
  fallenRival->Watch(rival);
}

void PvpPlayerCtrl::WatchMatch() {
  if (!equipCtrl || spectator) return;
  equipCtrl->SetEnabled(false);  // it would keep to his killer
  spectator = &equipCtrl->m_Camera->Object().Add<Spectator>();
}

void PvpPlayerCtrl::Applaud(SceneObject* best) {
  if (!equipCtrl) return;
  // Makes the spectator if there is none yet; the last line counts on it.
  WatchMatch();
  equipCtrl->OnRevive();
  playerCamera->SetEnabled(false);
  equipCtrl->m_Camera->SetEnabled(true);
  if (!best) equipCtrl->ChangeState(PvpRealPlayerEquipCtrl::State::Cheer);
  spectator->Honour(best ? *best : equipCtrl->Object());
}

void PvpPlayerCtrl::Relive() {
  After(Wait::Seconds(kSecondsUntilHudReturns), [] {
    // The state is asked again after the wait, since the match may have moved on by then.
    if (MissionCtrl::IsSniping()) MissionDirector::Current()->TakeUpWeapon();
  });
}
