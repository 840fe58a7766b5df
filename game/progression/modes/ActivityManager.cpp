/*
 * Compares the armour screen's attack and hit points with the rows that AgentHardList holds for a
 * region.
 */
#include "game/progression/modes/ActivityManager.h"

#include <algorithm>

#include "game/data/SaveManager.h"
#include "game/progression/armour/EquipmentManager.h"

void ActivityManager::Load(std::optional<ActivityDatas> stored) {
  record = stored.value_or(ActivityDatas());
  // Saved at once, so a first start leaves a record too.
  SaveManager::Instance().Save(*this);
}

bool ActivityManager::IsHardToAgent(int region) const {
  const EquipmentManager& armour = EquipmentManager::Instance();
  return std::ranges::any_of(AgentHardList, [&](const AgentHard& row) {
    return row.level == region && (row.AttackNeed > armour.GetAttackShow() || row.HpNeed > armour.GetHPShow());
  });
}

void ActivityManager::GetHPandAttack(int region, int& hp, int& attack) const {
  hp = attack = 0;
  for (const AgentHard& row : AgentHardList) {
    if (row.level != region) continue;
    // No break here: of several rows for one region the last counts.
    hp = row.HpNeed;
    attack = row.AttackNeed;
  }
}
