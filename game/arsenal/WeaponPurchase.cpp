/*
 * Takes a weapon purchase from the tap to the popup. Start either pays at once or asks first; both
 * ways lead to PayFor, which charges the player and, on success, lets Deliver unlock, log and
 * present the weapon. The two static functions work out what to offer and at what price.
 */
#include "game/arsenal/WeaponPurchase.h"

#include "engine/base/Math.h"
#include "game/core/ConstsHelper.h"
#include "game/progression/ItemManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/GetGunPanel.h"
#include "game/ui/records/GetGunPanelItem.h"
#include "game/ui/records/TipItem.h"

namespace {

// Asked before the question and again before the payment, since the weapon may have become his
// while the question was open.
bool IsForSale(const std::string& weaponId) {
  return WeaponManager::CheckWeaponExsist(weaponId) && !WeaponManager::Instance().CheckWeaponUnlock(weaponId);
}

void Deliver(const WeaponPurchase& purchase) {
  WeaponManager& weapons = WeaponManager::Instance();
  weapons.UnlockWeapon(purchase.id);
  if (purchase.equips) weapons.SelectWeapon(purchase.id);
  // The log takes one amount per currency, and the two that were not used get 0: a price of 300
  // coins is logged as 0, 300, 0.
  const auto paidIn = [&](ItemType currency) { return currency == purchase.currency ? purchase.price : 0; };
  QZSDKManager::Instance().WeaponLog(purchase.id, WeaponLogKind::Purchase, paidIn(ItemType::Diamond),
                                     paidIn(ItemType::Coin), paidIn(ItemType::Token));
  if (purchase.bought) purchase.bought();

  const auto popup = std::make_shared<GetGunPanelItem>();
  popup->gunID = purchase.id;
  popup->closeAction = purchase.closed;
  FairyUIManager::Instance().ShowPanelNew(PanelName::GetGunPanel, popup);
}

// It keeps a copy, because the events of the payment redraw the window that asked.
void PayFor(const WeaponPurchase purchase) {
  if (!IsForSale(purchase.id)) return;
  ItemManager& items = ItemManager::Instance();
  // For a currency other than these two, a failed payment ends here without an offer.
  const auto offerMore = [&] {
    if (purchase.currency == ItemType::Coin || purchase.currency == ItemType::Diamond) {
      items.ShowLackItem(purchase.price, purchase.currency);
    }
  };
  // Both callbacks refer to locals of this function, so they count on being called before Cost
  // returns.
  items.Cost(
      purchase.currency, purchase.price, [&] { Deliver(purchase); }, offerMore, CostType::买枪);
}

}  // namespace

void WeaponPurchase::Start() const {
  if (!asksFirst) return PayFor(*this);
  if (!IsForSale(id)) return;
  const auto question = std::make_shared<TipItem>();
  question->itemInfo = WeaponManager::GetWeaponName(id);
  question->info = ItemManager::GetItemTypeString(price, NameOf(currency), AmountText::Price);
  question->noAction = [] { FairyUIManager::Instance().HideTipPane(); };
  // Holds a copy, because the answer comes after Start has returned and the caller's object may be
  // gone.
  question->yesAction = [purchase = *this] {
    if (purchase.confirmed) purchase.confirmed();
    PayFor(purchase);
    FairyUIManager::Instance().HideTipPane();
  };
  FairyUIManager::Instance().ShowTipPane(question);
}

std::string WeaponPurchase::WithinReach(int chapter) {
  const WeaponManager& weapons = WeaponManager::Instance();
  const std::string id = weapons.GetDiamondWeapon(chapter);
  if (id.empty()) return id;
  // The weapon's data is read without a check, which is why the empty id has to leave above.
  const WeaponData::Price price = WeaponManager::PaidBack(*weapons.GetWeaponData(id));
  return ItemManager::Instance().CanAfford(price.currency, price.amount) ? id : std::string();
}

int WeaponPurchase::DailyPrice(int fullPrice) {
  // The factor is the share that is paid, not the share taken off: at 0.75, a price of 1000
  // becomes 750.
  return ToInt(static_cast<float>(fullPrice) * ConstsHelper::DAILY_WEAPONOFF);
}
