/*
 * Works out the tokens for a match and pays them. Pay combines the tier's basic reward, the reward
 * for the position, the headshots and the bonus of the equipment.
 */
#include "game/modes/pvp/PvpRecords.h"

#include "game/core/GameUtil.h"
#include "game/data/rows/PvpRankEntity.h"
#include "game/progression/ItemManager.h"
#include "game/progression/TaskMgr.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/modes/PvpMgr.h"

namespace {

// A solo tier has one list, "50|40|15|5"; a team's has that of the winners, a comma, and that of the losers.
int GetMyRankreward(const PvpRankEntity& tier, const PvpResultItem& result) {
  std::string_view list = tier.soloRankReward;
  if (result.mode == PvpMode::Multi) {
    const auto sides = SplitViews(tier.multiRankReward, ',');
    list = result.won ? sides.front() : sides.back();
  }
  const auto rewards = SplitViews(list, '|');
  const bool isListed = result.rewardIndex >= 0 && result.rewardIndex < std::ssize(rewards);
  // From "50|40|15|5", index 1 gives 40, while -1 or 4 gives 0.
  return isListed ? GameUtil::ToInt(rewards[result.rewardIndex]) : 0;
}

}  // namespace

void PvpResultItem::Pay() {
  oldScore = PvpMgr::GetScore(mode);
  // Without a tier, paid stays as it was, yet the match still counts for the task.
  if (const PvpRankEntity* const tier = PvpMgr::GetPvpRankEntity(mode)) {
    const int basic = mode == PvpMode::Multi ? tier->multiBasicReward : tier->soloBasicReward;
    paid = PvpTokens::Reckon(basic, GetMyRankreward(*tier, *this), headShotKills,
                             EquipmentManager::Instance().EquipmentSuitTokenGetAdd());
  }
  // Every call adds the tokens again, so call it once for a match.
  ItemManager::Instance().AddItem(ItemType::Token, paid.Total());
  TaskMgr::Instance().RegisterTask(TaskType::Pvp, 1);
}
