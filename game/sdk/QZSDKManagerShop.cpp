/*
 * Takes payment for shop rows and grants the rewards of mails. Both kinds of row meet in Charge,
 * which picks the way of paying by the price type and runs `success` once the price is settled; a
 * ShopEntity first wraps `success` so that the purchase is recorded. Mail rewards go straight to
 * ItemManager and are gathered for a single popup.
 */
#include "engine/base/Log.h"
#include "engine/base/Math.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/NewShopEntity.h"
#include "game/data/rows/ShopEntity.h"
#include "game/progression/ItemManager.h"
#include "game/progression/ShopManager.h"
#include "game/progression/daily/Mail.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/records/GetRewardWindowItem.h"

namespace {

void ChargeDiamonds(const std::string& rowId, float price, const QZSDKManager::Callback& success,
                    const QZSDKManager::Callback& failure) {
  // A negative cost would add diamonds instead of taking them. Neither callback runs for such a
  // row.
  if (price < 0) {
    Log::Error("The shop's row {0} has a negative price, and is not sold", rowId);
    return;
  }
  ItemManager& items = ItemManager::Instance();
  // Cost receives both callbacks; its false result only opens the shortage window here. Both calls
  // use ToInt(price), so the window names the same amount that was refused.
  if (!items.Cost(ItemType::Diamond, ToInt(price), success, failure, CostType::商店购买)) {
    items.ShowLackItem(ToInt(price), ItemType::Diamond);
  }
}

}  // namespace

void QZSDKManager::BuyShopEntity(const NewShopEntity& row, Callback success, Callback failure) {
  Charge(row.id, row.priceType, row.price, std::move(success), std::move(failure));
}

void QZSDKManager::BuyShopEntity(const ShopEntity& row, Callback success, Callback failure) {
  const bool soldOnce = EnumFromName<ShopCountType>(row.countType) == ShopCountType::Once;
  // A row already bought ends here without a charge and without either callback.
  if (soldOnce && ShopManager::Instance().GetOnceBuyShopId(row.id)) return;
  // The row is copied because a video ends on a later frame, when the caller's reference may no
  // longer be valid.
  const auto recordFirst = [row, success = std::move(success)] {
    SaveBuyCount(row);
    if (success) success();
  };
  Charge(row.id, row.priceType, row.price, recordFirst, std::move(failure));
}

void QZSDKManager::SaveBuyCount(const ShopEntity& row) {
  // A countType that names neither Day nor Once leaves no record, so such a row isn't limited
  // here.
  const std::optional<ShopCountType> countType = EnumFromName<ShopCountType>(row.countType);
  if (countType == ShopCountType::Day) ShopManager::Instance().SaveDayBuyShopId(row.id);
  if (countType == ShopCountType::Once) ShopManager::Instance().SaveOnceBuyShopId(row.id);
}

void QZSDKManager::Charge(const std::string& rowId, const std::string& priceType, float price, Callback success,
                          Callback failure) {
  // A price type that matches no branch below charges nothing and runs no callback.
  const std::optional<ShopPriceType> type = EnumFromName<ShopPriceType>(priceType);
  const bool isDailyDiamonds = rowId == ShopManager::kDailyDiamondsRow;
  if (type == ShopPriceType::Diamond) {
    ChargeDiamonds(rowId, price, success, failure);
  } else if (type == ShopPriceType::Free) {
    if (success) success();
  } else if (type == ShopPriceType::Ads && ShopManager::Instance().IsFreeToday(rowId)) {
    ShopManager::Instance().SaveDiamondCount();
    if (success) success();
  } else if (type == ShopPriceType::Ads) {
    // `failure` isn't passed on: a video that is closed early or fails runs neither callback.
    ShowAdAndVideo(isDailyDiamonds ? AdPosition::kShopDailyDiamonds : AdPosition::kShopRow, std::move(success));
  }
}

void QZSDKManager::GiveReward(const std::vector<std::string>& rewards) {
  const auto popup = std::make_shared<GetRewardWindowItem>();
  popup->isBrief = true;
  for (const std::string& text : rewards) {
    const std::optional<GetRewardItem> reward = Mail::ParseReward(text);
    if (!reward) {
      Log::Error("A mail's reward is malformed or unknown, and is skipped");
    } else if (ItemManager::Instance().AddRewardByRewardType(*reward)) {
      popup->listGetRewardItems.push_back(*reward);
    }
  }
  // When nothing was granted, no empty window opens.
  if (!popup->listGetRewardItems.empty()) FairyUIManager::Instance().ShowGetRewardWindow(popup);
}
