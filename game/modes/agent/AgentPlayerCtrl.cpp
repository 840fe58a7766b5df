/*
 * Plays the man behind the gun in one level, with hit points and shield that are mirrored in
 * `AgentMgr` at each change, so that the next level's player can start from them. A blow passes
 * through suit and cards, then the shield, and what is left is taken from his hit points; at zero
 * a card may still save him, or he dies and the mission enters Revive. `OnRevive` brings the
 * mission back to Sniping, rearms and heals him, and starts a spell of invincibility. After a pass
 * he is handed over to the walk.
 */
#include "game/modes/agent/AgentPlayerCtrl.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/input/InputState.h"
#include "engine/scene/Template.h"
#include "game/combat/Blow.h"
#include "game/core/AudioManager.h"
#include "game/core/ConstsHelper.h"
#include "game/core/DebugUtil.h"
#include "game/core/EventsManager.h"
#include "game/core/notifications/AgentPlayerDie.h"
#include "game/core/notifications/AgentPlayerRevive.h"
#include "game/core/notifications/AgentStatistics.h"
#include "game/core/notifications/Agentplayerbar.h"
#include "game/core/notifications/BehaviorAbleDie.h"
#include "game/core/notifications/FightAddHpAction.h"
#include "game/core/notifications/MissionStateChanged.h"
#include "game/core/notifications/PlayDeadAction.h"
#include "game/core/notifications/PlayerInjured.h"
#include "game/mission/MissionDirector.h"
#include "game/npc/NpcController.h"
#include "game/player/PvpRealPlayerEquipCtrl.h"
#include "game/player/cameras/CameraMove.h"
#include "game/player/cameras/CameraPlayer.h"
#include "game/player/weapons/WeaponController.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/modes/AgentMgr.h"
#include "game/progression/weapons/WeaponManager.h"

namespace {

constexpr float kSecondsBeforeWalk = 2;
constexpr float kPaceWhileHeSeesHisKiller = 0.5f;  // until the window of his fall stops time
constexpr float kLeastShareThroughCover = 0.01f;

float CardTotal(FightAdditionType type) { return AgentMgr::Instance().GetFightBuffTotal(type); }

float AfterSuitAndCards(const Blow& blow) {
  // Harm that does not come from people skips both suit and cards.
  if (blow.hitType != HitType::Npc) return blow.damage;
  const float damage = EquipmentManager::Instance().DamageThrough(blow.damage);
  DebugUtil::Log("Player受到的伤害:{0}", damage);

  const float share = CardTotal(FightAdditionType::敌人伤害降低);
  if (share <= 0) return damage;
  DebugUtil::Log("敌人伤害降低{0}%", share * 100);
  return damage * std::max(kLeastShareThroughCover, share);
}

}  // namespace

// ---- Set-up

void AgentPlayerCtrl::InitHp() {
  AgentMgr& agent = AgentMgr::Instance();
  // The run addresses one player at a time, so each new room's player puts himself in the place of
  // the one before.
  agent.player = this;
  maxHp = AgentMgr::PlayerMaxHp();
  // Carried over from the last level, whereas the maximum is asked for anew.
  curHp = agent.playerCurHp;
}

void AgentPlayerCtrl::InitShield() {
  maxShield = AgentMgr::Instance().PlayerMaxShield();
  curShield = AgentMgr::Instance().PlayerCurShield();
}

void AgentPlayerCtrl::OnStart() {
  PlayerController::OnStart();
  moveCameraCtrl->Apply(false, curView);
  EngineNotifications::MissionStateChanged.Add(this, &AgentPlayerCtrl::MissionStateChangedCallback);
  EngineNotifications::BehaviorAbleDie.Add(this, &AgentPlayerCtrl::BehaviorAbleDieCallback);
}

void AgentPlayerCtrl::OnFrame() {
  PlayerController::OnFrame();
  // The view can be switched from the pass on, even in the pause before the walk.
  if (Input().WasPressed(Key::C) && MissionCtrl::CurrentState() == MissionState::Pass) {
    ChangeView(curView == PlayerView::First ? PlayerView::Third : PlayerView::First);
  }
  // Skips the rest of the walk. Further taps throw the event again, but `AgentCtrl::Complete`
  // accepts a level once.
  if (isWalking && Input().IsTapped()) EventsManager::Instance().ThrowEvent(MissionEventType::关卡通过);
  if (invincibleTimer) RunDownInvincibility();
}

void AgentPlayerCtrl::MissionStateChangedCallback(MissionState oldState, MissionState curState) {
  // Fires at the start of the fight alone, not on a return from pause or revive, or the shield
  // from cards would be given again.
  if (oldState == MissionState::Briefing && curState == MissionState::Sniping) {
    TryCreateEquip();
    RestoreShieldByCards();
  } else if (curState == MissionState::Pass) {
    After(Wait::Seconds(kSecondsBeforeWalk), [this] { TryMove(); });
  }
}

void AgentPlayerCtrl::TryCreateEquip() {
  modelContainer->DestroyChildren();
  // The view has taken his turn over.
  modelContainer->SetLocalAngles({0, playerCamera->Object().LocalAngles().y, 0});
  // If the template cannot be cloned, `equipCtrl` stays null; that is why its users test it.
  SceneObject* const body = CloneTemplate("Prefabs/Player/Skin/Player_Real_New", modelContainer.Get());
  equipCtrl = body ? body->Find<PvpRealPlayerEquipCtrl>() : nullptr;
  if (equipCtrl) equipCtrl->Init(EquipmentManager::Instance().GetCurEquipmentEntityList());
}

// ---- The gun

void AgentPlayerCtrl::LoadWeapon() { Equip(std::make_shared<WeaponData>(*WeaponManager::Instance().curWeaponData)); }

void AgentPlayerCtrl::OnWeaponTrial(const WeaponTrial& trial) {
  ChangeWeapon(WeaponManager::Instance().InitWeaponData(ToText(trial.id), trial.level));
}

void AgentPlayerCtrl::CardUsedCallback() {
  const std::shared_ptr<WeaponTrial> trial = AgentMgr::Instance().GetWeaponTrial();
  // A spent trial stays with the run but is not taken up again.
  if (!trial || trial->IsUsedUp()) return;
  OnWeaponTrial(*trial);
  // The use is counted when the weapon is taken up, not by shots.
  trial->SetUsedTimes(trial->UsedTimes() + 1);
}

// ---- Harm

void AgentPlayerCtrl::OnHit(const Blow& blow) {
  const bool isBlow = blow.hitType != HitType::None && blow.hitPos != HitPos::None;
  // Nothing harms him while the timer is set, outside the fight, or once he is dead; the last
  // keeps a second blow from running `Die` again.
  if (!isBlow || invincibleTimer || !MissionCtrl::IsSniping() || !IsAlive()) return;

  AgentMgr& agent = AgentMgr::Instance();
  // Hit points stop at zero: with 30 left and a shield of 10, a damage of 50 passes 40 on and
  // leaves 0. Both copies are written together, because the run's copy feeds the next level.
  agent.playerCurHp = curHp = std::max(0.0f, curHp - AfterShield(AfterSuitAndCards(blow)));
  if (IsAlive()) {
    // Despite its name this is raised while he lives, whenever `CheckHpError` holds; `AddHp`
    // raises it with false once it no longer does.
    if (CheckHpError()) EngineNotifications::RaisePlayerDead(true);
    OnHurt();
  } else if (!agent.TryRestoreHpDie()) {
    Die(blow.attacker);
  }
  EngineNotifications::RaisePlayerInjured();
}

// Returns what the shield could not take. A shield of 30 against a damage of 50 drops to 0 and
// lets 20 through.
float AgentPlayerCtrl::AfterShield(float damage) {
  const float absorbed = std::min(curShield, damage);
  if (absorbed > 0) AddCurShield(-absorbed);
  return damage - absorbed;
}

void AgentPlayerCtrl::OnHurt() { AgentMgr::Instance().TryRestoreHpHurt(); }

void AgentPlayerCtrl::Die(const Ref<NpcController>& attacker) {
  // Or its reticle would outlast the gun, which the revive replaces.
  if (weaponCtrl) weaponCtrl->SetCross(0);
  AudioManager::Instance().PlaySound(GameSound::PlayerDie);
  EngineNotifications::RaiseAgentPlayerDie();
  // The state change sets off `AgentCtrl`'s delayed failure window.
  MissionCtrl::Current()->SetCurMissionState(MissionState::Revive);
  if (equipCtrl) equipCtrl->OnDie(attacker ? &attacker->Object() : nullptr);
  // Without an attacker there is no one to watch, so time is not slowed and no downfall is
  // recorded.
  if (!attacker) return;
  Time().Slow(*MissionCtrl::Current(), kPaceWhileHeSeesHisKiller);
  // Distance in scene units times the mission's scale, as a whole number: 12 units at a scale of 3
  // give 36.
  AgentMgr::Instance().downfall = {.by = attacker->npcType,
                                   .feet = ToInt(Distance(attacker->Object().Position(), Object().Position()) *
                                                 MissionCtrl::Current()->DistanceScale)};
}

// He gets a fresh gun: the one that he fell with may be anywhere in its bolt or reload.
void AgentPlayerCtrl::OnRevive() {
  MissionDirector& mission = *MissionDirector::Current();
  AgentMgr::Instance().downfall = {};
  if (equipCtrl) {
    equipCtrl->OnRevive();
    equipCtrl->Object().SetLocalRotation({});  // he fell facing who shot him
  }
  // Leaving Revive makes `AgentCtrl` release the time it held, before gun and hit points are
  // renewed.
  mission.SetCurMissionState(MissionState::Sniping);
  EngineNotifications::RaiseAgentPlayerRevive();

  // Hands the trial weapon out again without counting another use.
  if (const std::shared_ptr<WeaponTrial> trial = AgentMgr::Instance().GetWeaponTrial()) {
    OnWeaponTrial(*trial);
  } else {
    LoadWeapon();
  }
  mission.TakeUpWeapon();
  // Goes through `AddHp`, so healing cards apply. From 0 of 100 with a 20 percent bonus he reaches
  // 120, and the 20 too many become shield if he has the card for it.
  AddHpAll();
  PlayerCameraCtrl()->SetFieldOfView(ConstsHelper::FOVDefault);
  EngineNotifications::RaiseAgentStatistics(AgentStatisticsType::Revive, 1);
  // Zero sets the optional, and that starts the protection; an empty one means that he can be
  // harmed.
  invincibleTimer = 0;
  DebugUtil::Log("无敌时长：{0}", GetInvincibleDuration());
}

float AgentPlayerCtrl::GetInvincibleDuration() {
  return ConstsHelper::PLAYER_REVIVE_INVINCIBLE_DURATION + std::max(0.0f, CardTotal(FightAdditionType::无敌时间));
}

void AgentPlayerCtrl::RunDownInvincibility() {
  *invincibleTimer += Time().Delta();
  // The share runs from 1 down: after 1 second of 4 it is 0.75. The duration is computed anew each
  // frame, so a change of cards counts at once.
  const float shareLeft = 1 - *invincibleTimer / GetInvincibleDuration();
  if (shareLeft <= 0) invincibleTimer.reset();
  // Raised on the last frame too, with zero or less, which tells listeners that the protection is
  // over.
  EngineNotifications::RaiseAgentplayerRevive(shareLeft);
}

// ---- Healing

void AgentPlayerCtrl::AddHp(float hp) {
  // The bonus is in percent: with 20, a heal of 10 gives 12. From 95 of 100 that makes 107, of
  // which 7 can go to the shield before the rest is capped.
  const float healed = curHp + hp * (1 + CardTotal(FightAdditionType::生命回复效果提升) / 100);
  if (healed > maxHp && CardTotal(FightAdditionType::血量护盾转化) > 0) AddCurShield(healed - maxHp);
  AgentMgr::Instance().playerCurHp = curHp = std::min(healed, maxHp);
  if (!CheckHpError()) EngineNotifications::RaisePlayerDead(false);
  EngineNotifications::RaiseAddHpAction();
}

// Also takes negative amounts, from `AfterShield`. There is no floor here; the shield stays at
// zero or above because `AfterShield` takes no more than it holds.
void AgentPlayerCtrl::AddCurShield(float shield) {
  curShield = std::min(curShield + shield, maxShield);
  AgentMgr::Instance().SetPlayerCurShield(curShield);
}

void AgentPlayerCtrl::AddMaxShield(float shield) {
  // The maximum grows first, or the cap would swallow the gain: 50 of 50 plus 20 becomes 70 of 70.
  maxShield += shield;
  AgentMgr::Instance().SetPlayerMaxShield(maxShield);
  AddCurShield(shield);
}

void AgentPlayerCtrl::RestoreShieldByCards() {
  const float percent = CardTotal(FightAdditionType::进入关卡恢复护盾);
  if (percent <= 0) return;
  // A percentage of the maximum, not of what is left: 25 percent of 80 adds 20.
  AddCurShield(maxShield * percent / 100);
  DebugUtil::Log("进入关卡恢复护盾{0}%", percent);
}

void AgentPlayerCtrl::BehaviorAbleDieCallback(IBehaviorAble* actor, HitType /*hitType*/) {
  const float hp = CardTotal(FightAdditionType::嗜血);
  const auto* const npc = dynamic_cast<const NpcController*>(actor);
  // The cast yields null for actors who are not people of the level, such as the player himself.
  // Tool men give nothing, and neither a full nor a dead player is healed.
  if (hp <= 0 || !npc || npc->toolMan || CheckFullHp() || !IsAlive()) return;
  AddHp(hp);
  DebugUtil::Log("击杀目标，恢复{0}生命值！", hp);
}
