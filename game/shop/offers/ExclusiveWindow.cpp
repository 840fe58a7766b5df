/*
 * Offers a fixed shop row, marks the deal as unlocked through `mark`, and raises the weapon push
 * when the player declines.
 */
#include "game/shop/offers/ExclusiveWindow.h"

#include "game/core/notifications/WeaponWindowPush.h"
#include "game/data/rows/ShopEntity.h"
#include "game/progression/ShopManager.h"
#include "game/sdk/QZSDKManager.h"

void ExclusiveWindow::Fill() {
  const ShopEntity& row = ShopRow(kRow);
  Deal deal = Deal::Of(row);
  deal.mark = [] { ShopManager::Instance().SetPobingIsUnlock(true); };
  Write("text_title", TranslateText(row.name));
  // The former price is derived, not read from the row: a deal at 6 shows 60.
  ShowFormerPrice(10 * deal.price);
  Present(deal);
}

void ExclusiveWindow::Buy(const Deal& deal) {
  // Logged before the purchase begins, so this counts presses and not completed purchases.
  QZSDKManager::Instance().ClickLog(PageType::BreakIcePack, ButtonType::BuyBreakIcePack);
  OfferWindow::Buy(deal);
}

void ExclusiveWindow::OnClosed(Outcome outcome) {
  if (outcome == Outcome::Declined) EngineNotifications::RaiseWeaponWindowPush(true);
}
