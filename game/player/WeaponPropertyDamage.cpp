#include "game/core/GameController.h"
#include "game/data/rows/MissionEntity.h"
#include "game/mission/MissionCtrl.h"
#include "game/player/PlayerController.h"
#include "game/progression/EquipmentManager.h"
#include "game/progression/modes/AgentMgr.h"
#include "game/progression/weapons/DamageFactors.h"
#include "game/progression/weapons/WeaponProperty.h"

namespace {

void AddAgentCards(DamageFactors& factors, const PlayerController& player) {
  using enum FightAdditionType;
  const AgentMgr& run = AgentMgr::Instance();
  if (player.GetWeaponType() == WeaponType::Special) factors.weaponCards = run.GetFightBuffTotal(火箭筒伤害提升);
  if (player.GetWeaponType() == WeaponType::Sniper) factors.weaponCards = run.GetFightBuffTotal(狙击枪伤害提升);
  factors.damageCards = run.GetFightBuffTotal(自身伤害提升);
  if (player.CheckFullHp()) factors.fullHealthCards = run.GetFightBuffTotal(满血伤害提升);
  factors.rageCards = run.GetFightBuffTotal(血量越低伤害越高) * static_cast<float>(player.GetRageRatio());
}

DamageFactors CurrentFactors() {
  DamageFactors factors;
  const GameController& game = GameController::Instance();
  const MissionType type = game.missionType;

  // The other modes keep the row of the last campaign mission, which has nothing to do with them.
  const bool isCampaign = type == MissionType::Main || type == MissionType::Special;
  if (isCampaign && game.CurMissionEntity()) factors.requiredRange = game.CurMissionEntity()->range;
  if (type == MissionType::Agent || type == MissionType::Pvp) {
    factors.armour = EquipmentManager::Instance().GetBonusByType(AttributeprimeType::攻击力提升百分比);
  }

  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return factors;
  if (const FightAddition* card = mission->GetFightAdd(FightAdditionType::自身伤害提升)) factors.card = card->value;

  const PlayerController* const player = mission->PlayerCtrl();
  if (!player) return factors;
  if (player->GetWeaponType() == WeaponType::Special) {
    factors.rocketSuit = EquipmentManager::Instance().EquipmentSuitRPGDamageGet() * 100;
  }
  if (type == MissionType::Agent) AddAgentCards(factors, *player);
  return factors;
}

}  // namespace

float WeaponProperty::GetRealDamage() const { return CurrentFactors().Apply(damage, range); }
