/*
 * Turns a weapon's plain damage into what it does right now, from the campaign row, armour, cards
 * and the player's state. The factors are gathered afresh at each call, so the same stats can give
 * different results a moment later. A source that is absent leaves its factor at the default.
 */
#include "game/combat/MissionCtrl.h"
#include "game/core/GameMode.h"
#include "game/data/rows/MissionEntity.h"
#include "game/player/PlayerController.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/weapons/DamageFactors.h"
#include "game/progression/weapons/WeaponProperty.h"

namespace {

void AddBuffs(DamageFactors& factors, const GameMode& mode, const PlayerController& player) {
  using enum FightAdditionType;
  // Weapons of other types keep the default for `weaponCards`.
  if (player.GetWeaponType() == WeaponType::Special) factors.weaponCards = mode.Buff(火箭筒伤害提升);
  if (player.GetWeaponType() == WeaponType::Sniper) factors.weaponCards = mode.Buff(狙击枪伤害提升);
  factors.damageCards = mode.Buff(自身伤害提升);
  if (player.CheckFullHp()) factors.fullHealthCards = mode.Buff(满血伤害提升);
  // Grows with the player's rage: a buff of 40 at a ratio of 0.5 counts as 20.
  factors.rageCards = mode.Buff(血量越低伤害越高) * static_cast<float>(player.GetRageRatio());
}

DamageFactors CurrentFactors() {
  DamageFactors factors;
  const GameMode& mode = CurrentMode();
  if (const MissionEntity* const row = mode.CampaignRow()) factors.requiredRange = row->range;
  if (mode.rules.armourCounts) {
    factors.armour = EquipmentManager::Instance().GetBonusByType(AttributeprimeType::攻击力提升百分比);
  }

  const MissionCtrl* const mission = MissionCtrl::Current();
  // Without a mission the required range and the armour set above still count.
  if (!mission) return factors;
  if (const FightAddition* card = mission->GetFightAdd(FightAdditionType::自身伤害提升)) factors.card = card->value;

  const PlayerController* const player = mission->PlayerCtrl();
  if (!player) return factors;
  if (player->GetWeaponType() == WeaponType::Special) {
    // The suit's bonus is scaled up, so 0.25 becomes 25.
    factors.rocketSuit = EquipmentManager::Instance().EquipmentSuitRPGDamageGet() * 100;
  }
  AddBuffs(factors, mode, *player);
  return factors;
}

}  // namespace

float WeaponProperty::GetRealDamage() const { return CurrentFactors().Apply(damage, range); }
