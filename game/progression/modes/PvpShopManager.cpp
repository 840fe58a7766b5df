/*
 * Turns a shop row into a token purchase that the player has to confirm. `BuyPvpShopEntity` runs
 * the checks and opens a question, while the payment, the count and the goods wait in its yes
 * action. A count per row id, kept in the preferences, decides both the next price and how many
 * are left; a purchase raises it and `RefreshAllBuyCount` writes it back to 0.
 */
#include "game/progression/modes/PvpShopManager.h"

#include <algorithm>

#include "game/core/ConstsHelper.h"
#include "game/core/GameUtil.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/PvpShopEntity.h"
#include "game/progression/ItemManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/sdk/QZSDKManager.h"
#include "game/sdk/UPlayerUtils.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/PvpShopBuyTipWindow.h"
#include "game/ui/records/PvpShopBuyTipWindowItem.h"

namespace {

// This row is refused while the player's Power is at its maximum.
constexpr std::string_view kStaminaRow = "1";

std::string BuyCountKey(std::string_view id) { return Format("{0}{1}", PvpShopManager::PVPSHOPBUY_KEY, id); }

void BuyForTokens(const PvpShopEntity& row, int price, const std::function<void()>& success) {
  ItemManager& items = ItemManager::Instance();
  // Payment comes first: when it fails, nothing is counted or granted and `success` doesn't run.
  if (!items.Cost(ItemType::Token, price, CostType::代币兑换)) return;
  PvpShopManager::SetBuyCountById(row.id);
  items.AddAllReward(row.code, Popup::Yes);
  if (success) success();
  if (PvpShopManager::IsWeapon(row)) {
    QZSDKManager::Instance().WeaponLog(ItemManager::AnalysisCode(row.code).id, WeaponLogKind::Purchase, 0, 0, price);
  }
}

}  // namespace

int PvpShopManager::GetBuyCountById(std::string_view id) { return UPlayerUtils::GetInt(BuyCountKey(id)); }

void PvpShopManager::SetBuyCountById(std::string_view id) {
  UPlayerUtils::Save(BuyCountKey(id), GetBuyCountById(id) + 1);
}

void PvpShopManager::RefreshAllBuyCount() {
  for (const PvpShopEntity& row : ConfigManager::Instance().lstPvpShopEntity) {
    UPlayerUtils::Save(BuyCountKey(row.id), 0);
  }
}

int PvpShopManager::GetPrice(const PvpShopEntity& row) {
  const auto prices = SplitViews(row.price, '|');
  // The count picks the price and the last one holds from then on: with "10|20|30", counts 0, 1
  // and 2 pay 10, 20 and 30, and a count of 5 still pays 30.
  return GameUtil::ToInt(prices[std::clamp(GetBuyCountById(row.id), 0, static_cast<int>(prices.size()) - 1)]);
}

int PvpShopManager::GetLeft(const PvpShopEntity& row) {
  // A count above the limit, as after the table lowers it, gives 0 and not a negative number.
  return std::max(0, row.exchangeTimes - GetBuyCountById(row.id));
}

bool PvpShopManager::IsWeapon(const PvpShopEntity& row) { return row.code.starts_with("Weapon_"); }

bool PvpShopManager::IsOnSale(const PvpShopEntity& row) {
  if (!IsWeapon(row)) return GetLeft(row) > 0;
  return !WeaponManager::Instance().CheckWeaponUnlock(ItemManager::AnalysisCode(row.code).id);
}

void PvpShopManager::BuyPvpShopEntity(const PvpShopEntity& row, std::function<void()> success) {
  if (!IsOnSale(row)) return;
  FairyUIManager& windows = FairyUIManager::Instance();
  ItemManager& items = ItemManager::Instance();
  if (row.id == kStaminaRow && items.GetItem(ItemType::Power) >= ConstsHelper::Max_Power) {
    FairyUIManager::UPController(windows.Layer(GComNodeType::FrontTips), FairyUIBase::TranslateText("PowerMax_key"));
    return;
  }
  // Read once, so that the question shows the same price that the yes action charges.
  const int price = GetPrice(row);
  if (!items.CanAfford(ItemType::Token, price)) return items.ShowLackItem(price, ItemType::Token);

  const auto question = std::make_shared<PvpShopBuyTipWindowItem>();
  question->infoStr = Format(FairyUIBase::TranslateText("popup_tokenbuy_desc"), price);
  question->itemStr = FairyUIBase::TranslateText(row.name);
  question->code = row.code;
  // The row is held by reference and must outlive the open window; the price and the callback are
  // held by value.
  question->yesAction = [&row, price, success = std::move(success)] { BuyForTokens(row, price, success); };
  windows.ShowPanelNew(PanelName::PvpShopBuyTipWindow, question);
}
