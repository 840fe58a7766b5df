// What the enemies of an agent run drop, and the list of all that it has brought.

#include <algorithm>
#include <array>

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "game/core/GameUtil.h"
#include "game/progression/ItemManager.h"
#include "game/progression/RewardCode.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/modes/AgentMgr.h"

namespace {

// The order counts twice: ReturnAllRewardList sums in it and SortRewardList sorts by it. A kind
// that is missing here falls out of both, apart from extras in the former.
constexpr std::array kLootKinds = {ItemType::Diamond, ItemType::Token, ItemType::Coin};  // in the order of lists
constexpr AgentRewardEntity kBossLoot{ItemType::Diamond, 5};
constexpr auto kAirDrop = std::to_array<AgentRewardEntity>(
    {{ItemType::Diamond, 12, true}, {ItemType::Token, 300, true}, {ItemType::Coin, 500, true}});

constexpr int kRegionThatLoopPaysLike = 3;
constexpr int kPlainDrop = 10;  // in every share of the pool, and all that there is after it

// Per cent.
constexpr int kDiamondChance = 2;
constexpr int kTokenChanceNormal = 60;  // of the rest; otherwise coins
constexpr int kTokenChanceLoop = 80;
constexpr std::array kDiamondAmounts = {5, 3, 2};
// Paired by position with the amounts above, so both arrays must keep the same length: 10 in 100
// give 5 diamonds, 40 give 3 and 50 give 2.
constexpr std::array kDiamondAmountChances = {10, 40, 50};

bool ComesUp(int percent) { return Random().Range(0, 100) < percent; }

}  // namespace

std::string AgentRewardEntity::Code() const { return RewardCode::Write(RewardCode::OfItem(type, count)); }

// Deals the worth of a level out into kRewardCount shares, which DrawDrop reads by the number of
// kills. If kRewardCount were 10 and the worth 300, the budget would be (300 - 100) / 4 = 50, each
// share would start at 3 * 50 / 10 + 10 = 25, and the other 50 would be dealt by chance, 300 in
// all.
void AgentMgr::RefreshPool() {
  const int region = curMode == Mode::LOOP ? kRegionThatLoopPaysLike : curRegion;
  const int worth = MissionsManager::Instance().GetDynamicReward() * region / 10;
  // A quarter of what the plain drops leave is dealt by chance, the rest evenly.
  const int budget = (worth - kRewardCount * kPlainDrop) / 4;
  RewardPool.assign(kRewardCount, 3 * budget / kRewardCount + kPlainDrop);

  // A worth below the plain drops makes the budget negative. The even shares then sink below
  // kPlainDrop, but nothing is dealt by chance.
  int remaining = std::max(budget, 0);
  for (int& amount : RewardPool) {
    const int share = Random().Range(0, remaining);
    amount += share;
    remaining -= share;
  }
  // What the draws have left over goes to the last share, so that the chance part is paid out in
  // full.
  RewardPool.back() += remaining;
}

// Only names the drop and pays nothing; EnemyDropGet takes such a code and pays it. A boss's 5
// diamonds become 10 with doubleDrop.
std::string AgentMgr::AgentDropCount(bool isBoss) const {
  AgentRewardEntity drop = isBoss ? kBossLoot : DrawDrop();
  if (CurLevel() && CurLevel()->doubleDrop) drop.count *= 2;
  return drop.Code();
}

AgentRewardEntity AgentMgr::DrawDrop() const {
  if (ComesUp(kDiamondChance)) return {ItemType::Diamond, kDiamondAmounts[GameUtil::Odds(kDiamondAmountChances)]};

  // Without a current level the first share is used.
  const int kills = CurLevel() ? CurLevel()->kill : 0;
  const int amount = kills < std::ssize(RewardPool) ? RewardPool[kills] : kPlainDrop;
  if (ComesUp(curMode == Mode::LOOP ? kTokenChanceLoop : kTokenChanceNormal)) {
    const float share = 1 + EquipmentManager::Instance().EquipmentSuitTokenGetAdd();
    return {ItemType::Token, RoundToInt(static_cast<float>(amount) * share)};
  }
  // Multiplied before it is divided, so the bonus isn't lost to whole numbers: 15 coins at odds of
  // 10 give 1650 / 100 = 16.
  return {ItemType::Coin, amount * (100 + ItemManager::GetDropOdds(ItemType::Coin)) / 100};
}

void AgentMgr::EnemyDropGet(const std::string& code) {
  const GetRewardItem drop = ItemManager::AnalysisCode(code);
  Pay({ItemManager::GetItemType(drop.id), drop.getCount});
}

// The items are given at once, and the list is only a record of them. Whoever reads the list must
// not pay it again.
void AgentMgr::Pay(const AgentRewardEntity& reward) {
  ItemManager::Instance().AddAllReward(reward.Code(), Popup::No);
  AgentRewardList.push_back(reward);
}

std::vector<GetRewardItem> AgentMgr::GetBoxTreasureReward() {
  std::vector<GetRewardItem> lines;
  for (const AgentRewardEntity& reward : kAirDrop) {
    Pay(reward);
    lines.push_back(RewardCode::OfItem(reward.type, reward.count));
  }
  return lines;
}

// Drops of 20 tokens, 10 coins and 30 tokens come out as 50 tokens and 10 coins, followed by the
// extras one by one in the order they were paid. A kind that sums to 0 gets no line.
AgentMgr::Rewards AgentMgr::ReturnAllRewardList() const {
  Rewards list;
  for (const ItemType type : kLootKinds) {
    int sum = 0;
    for (const AgentRewardEntity& reward : AgentRewardList) {
      if (reward.type == type && !reward.extra) sum += reward.count;
    }
    if (sum != 0) list.push_back({type, sum});
  }
  std::ranges::copy_if(AgentRewardList, std::back_inserter(list), &AgentRewardEntity::extra);
  return list;
}

// Closes the run's books. The code has to be written before the list is cleared, and a second call
// without new rewards leaves rewardCode empty.
void AgentMgr::CollectReward() {
  rewardCode.clear();
  for (const AgentRewardEntity& reward : ReturnAllRewardList()) {
    rewardCode += (rewardCode.empty() ? "" : ",") + reward.Code();
  }
  AgentRewardList.clear();
  AgentCardList.clear();
  Log::Info("The agent run has brought \"{0}\"", rewardCode);
}

// Sorts by kind, then by the larger count; equal lines keep their order. It works on its own copy,
// from which kinds outside kLootKinds are removed.
AgentMgr::Rewards AgentMgr::SortRewardList(Rewards list) {
  const auto place = [](const AgentRewardEntity& reward) { return std::ranges::find(kLootKinds, reward.type); };
  std::erase_if(list, [&](const AgentRewardEntity& reward) { return place(reward) == kLootKinds.end(); });
  std::ranges::stable_sort(list, {}, [&](const AgentRewardEntity& one) { return std::pair(place(one), -one.count); });
  return list;
}
