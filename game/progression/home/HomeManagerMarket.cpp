/*
 * Sells the rows of the black market and counts the day's purchases of limited rows. A purchase
 * first grants the rewards and then raises the row's count, from which GetShopBuyTime works out
 * what is left. Payment happens outside these functions. The counts last until the paid refresh or
 * the next day clears them.
 */
#include "game/core/notifications/BlackMartChange.h"
#include "game/core/notifications/HomeItemChanged.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/BlackMarketShopEntity.h"
#include "game/progression/FindBy.h"
#include "game/progression/ItemManager.h"
#include "game/progression/RewardCode.h"
#include "game/progression/home/HomeManager.h"

namespace {

constexpr int kHighestMarketLevel = 2;

bool GrantsSomething(std::string_view codes) {
  // Just the first code of a comma-separated list decides. Without a comma, find returns npos and
  // substr takes the whole text.
  const std::optional<GetRewardItem> first = RewardCode::Parse(codes.substr(0, codes.find(',')));
  if (!first) return false;
  switch (first->getRewardType) {
    using enum GetRewardType;
    case Plug:
    case LiBao:
    case Level:
    case Other: return false;
    default: return true;
  }
}

}  // namespace

std::vector<const BlackMarketShopEntity*> HomeManager::GetShopDataByLevel(int level) {
  std::vector<const BlackMarketShopEntity*> rows;
  for (const BlackMarketShopEntity& row : ConfigManager::Instance().lstBlackMarketShopEntity) {
    if (row.rewardLevel == level) rows.push_back(&row);
  }
  return rows;
}

int HomeManager::GetShopBuyTime(const BlackMarketShopEntity& entity) const {
  if (entity.getTime == kUnlimited) return kUnlimited;
  int left = entity.getTime;
  for (const BlackMarkData& bought : record.blackMarkDatas) {
    // A limit of 3 with 2 purchases leaves 1.
    if (bought.id == entity.id) left -= bought.purchaseTime;
  }
  return left;
}

bool HomeManager::CanBuyShopEntity(const BlackMarketShopEntity& entity) const {
  // The unlimited case is tested first because GetShopBuyTime answers it with -1, which would fail
  // the comparison with 0.
  return GrantsSomething(entity.rewardCode) && (entity.getTime == kUnlimited || GetShopBuyTime(entity) > 0);
}

void HomeManager::BuyShopEntitySucessAction(const BlackMarketShopEntity& entity) {
  ItemManager::Instance().AddAllReward(entity.rewardCode, Popup::Yes);
  SaveShopData(entity);
}

void HomeManager::SaveShopData(const BlackMarketShopEntity& entity) {
  // Unlimited rows leave no trace in the record, so buying one neither saves nor announces
  // anything here.
  if (entity.getTime == kUnlimited) return;
  if (BlackMarkData* const bought = FindBy(record.blackMarkDatas, &BlackMarkData::id, entity.id)) {
    ++bought->purchaseTime;
  } else {
    record.blackMarkDatas.push_back({entity.id, 1});
  }
  Store();
  EngineNotifications::RaiseBlackMartAction();
}

void HomeManager::RefreshBlackShop() {
  // The flag stays set until GotServerTimeCallback begins a new day. Clearing the counts opens the
  // limited rows again.
  record.refreshShop = true;
  record.blackMarkDatas.clear();
  Store();
  EngineNotifications::RaiseBlackMartAction();
  EngineNotifications::RaiseHomeItemChanged();
}

void HomeManager::BlackMartLevelUP() {
  // Goes straight to the highest level whatever the present one is; calling it again leaves the
  // level as it is.
  record.blackMartLevel = kHighestMarketLevel;
  Store();
  EngineNotifications::RaiseBlackMartAction();
}
