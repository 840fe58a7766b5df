/*
 * Shows one row of the black market beside the player's black coins and buys it on confirmation.
 * The row comes from the argument and is kept as a pointer, so it must outlive the window's use of
 * it.
 */
#include "game/homebase/market/BMBuyWindow.h"

#include "engine/ui/Ui.h"
#include "game/data/rows/BlackMarketShopEntity.h"
#include "game/homebase/HomeRecords.h"
#include "game/homebase/market/MarketGoods.h"
#include "game/progression/home/HomeManager.h"

void BMBuyWindow::OnInit() {
  ClosesOn(GetChild("label_bmbuy/btn_cancel"));
  OnTap(GetChild("label_bmbuy/btn_exchange"), UISound::Click, [this] { Buy(); });
}

void BMBuyWindow::DoShowAnimation() {
  const auto item = Argument<BuyBmWindowItem>();
  // Closes before curEntity is replaced, as there is nothing to ask about.
  if (!item) return HideCurPanel();
  curEntity = item->entity;
  ShowMarketGoods(GetChild("label_bmbuy"), *curEntity);
  GetChild<ui::Text>("label_bmbuy/text_info")
      .SetText(Format(TranslateText("market_purse"),
                      NumConversion(HomeManager::Instance().GetItem(HomeItemType::BlackCoin))));
  HomeWindow::DoShowAnimation();
}

void BMBuyWindow::Buy() {
  HomeManager& home = HomeManager::Instance();
  // Availability is checked before Cost, so no coins are taken for goods that are sold out. The
  // purchase is recorded only after the payment succeeds.
  if (!home.CanBuyShopEntity(*curEntity)) return ShowTip(TranslateText("sold_out"));
  if (!home.Cost(HomeItemType::BlackCoin, ParseInt(curEntity->getPrice))) return ShowTip(TranslateText("黑市币不足"));
  home.BuyShopEntitySucessAction(*curEntity);
  HideCurPanel();
}
