#include "game/homebase/market/BMBuyWindow.h"

#include "engine/ui/Ui.h"
#include "game/data/rows/BlackMarketShopEntity.h"
#include "game/homebase/market/MarketGoods.h"
#include "game/progression/home/HomeManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/BMBuyWindow.h"

void BMBuyWindow::Ask(const BlackMarketShopEntity& row) {
  const auto item = std::make_shared<BuyBmWindowItem>();
  item->entity = &row;
  FairyUIManager::Instance().ShowPanelNew(PanelName::BMBuyWindow, item);
}

void BMBuyWindow::OnInit() {
  ClosesOn(GetChild("label_bmbuy/btn_cancel"));
  OnTap(GetChild("label_bmbuy/btn_exchange"), UISound::Click, [this] { Buy(); });
}

void BMBuyWindow::DoShowAnimation() {
  const auto item = Argument<BuyBmWindowItem>();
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
  if (!home.CanBuyShopEntity(*curEntity)) return ShowTip(TranslateText("sold_out"));
  if (!home.Cost(HomeItemType::BlackCoin, ParseInt(curEntity->getPrice))) return ShowTip(TranslateText("黑市币不足"));
  home.BuyShopEntitySucessAction(*curEntity);
  HideCurPanel();
}
