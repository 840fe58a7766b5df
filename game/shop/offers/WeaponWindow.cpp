/*
 * Offers the weapon of its record for diamonds at a reduced price, and buys it through
 * `WeaponPurchase` instead of the common purchase.
 */
#include "game/shop/offers/WeaponWindow.h"

#include "game/arsenal/WeaponPurchase.h"
#include "game/core/ConstsHelper.h"
#include "game/core/notifications/WeaponWindowPush.h"
#include "game/data/rows/WeaponEntity.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/records/WeaponWindowItem.h"

void WeaponWindow::Fill() {
  const auto item = Argument<WeaponWindowItem>();
  const WeaponEntity* const row = item ? WeaponManager::GetWeaponEntity(item->weaponID) : nullptr;
  if (!row) return DestoryCurPanel();
  const std::vector<std::string> prices = Split(row->price, '/');
  // The diamond price is the part after the slash: "5000/299" gives 299, and a price without a
  // slash gives 0.
  const int priceOld = prices.size() > 1 ? ParseInt(prices[1]) : 0;
  if (priceOld <= 0) return DestoryCurPanel();  // sold only for coins: it would go for nothing
  // The constant is the percentage that is still paid, and fractions are cut off: at 70, a price
  // of 299 becomes 209.3 and then 209.
  const int priceNew = static_cast<int>(static_cast<float>(priceOld * ConstsHelper::WEAPON_PUSH_DISCOUNT) * 0.01f);
  Write("text_title", row->name);
  ShowFormerPrice(priceOld);
  Present(Deal{.goods = Format("Weapon_{0}_1", row->id), .priceType = ShopPriceType::Diamond, .price = priceNew});
}

void WeaponWindow::Buy(const Deal& deal) {
  // `OfferWindow::Buy` isn't called here, so the outcome has to be reported and the window closed
  // by this function.
  const auto settle = [this] {
    OnClosed(Outcome::Bought);
    DestoryCurPanel();
  };
  const WeaponPurchase purchase{
      .id = deal.WeaponId(), .currency = ItemType::Diamond, .price = deal.price, .bought = settle};
  // The push is raised before the purchase starts, which it does even with too few diamonds.
  if (!ItemManager::Instance().CanAfford(ItemType::Diamond, deal.price)) {
    EngineNotifications::RaiseWeaponWindowPush(false);
  }
  purchase.Start();
}

// The outcome doesn't matter: `settled` runs after a purchase and after a refusal.
void WeaponWindow::OnClosed(Outcome) {
  const auto item = Argument<WeaponWindowItem>();
  if (item && item->settled) item->settled();
}
