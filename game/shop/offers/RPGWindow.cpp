/*
 * Offers a fixed shop row whose `mark` sets the launcher's unlock flag, and logs each press of the
 * buy button before the common purchase starts.
 */
#include "game/shop/offers/RPGWindow.h"

#include "game/data/rows/ShopEntity.h"
#include "game/progression/ShopManager.h"
#include "game/sdk/QZSDKManager.h"

void RPGWindow::Fill() {
  const ShopEntity& row = ShopRow("89");
  Deal deal = Deal::Of(row);
  deal.mark = [] { ShopManager::Instance().SetRpgIsUnlock(true); };
  Write("text_title", TranslateText(row.name));
  Present(deal);
}

void RPGWindow::Buy(const Deal& deal) {
  QZSDKManager::Instance().ClickLog(PageType::RocketLauncherPush, ButtonType::BuyRocketLauncher);
  OfferWindow::Buy(deal);
}
