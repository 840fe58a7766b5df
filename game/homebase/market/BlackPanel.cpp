/*
 * Shows the goods of one market level, with a tab for each level reached and a countdown to
 * midnight. curSelectLevel decides what Refresh loads; it is set on showing and by tapping a tab.
 * Refresh stores the goods before it sets the row count, because ItemRender_Shop indexes into
 * them. Buying and restocking happen in other windows, and BlackMartChange brings their results
 * back here.
 */
#include "game/homebase/market/BlackPanel.h"

#include "engine/ui/Ui.h"
#include "game/core/notifications/BlackMartChange.h"
#include "game/core/notifications/HomeItemChanged.h"
#include "game/homebase/HomeRecords.h"
#include "game/homebase/market/MarketGoods.h"
#include "game/progression/home/HomeManager.h"
#include "game/ui/panels/BMBuyWindow.h"
#include "game/ui/panels/HousePanel.h"
#include "game/ui/panels/RefreshWindow.h"
#include "game/ui/pieces/Countdown.h"

void BlackPanel::OnInit() {
  OnTap(GetChild("btn_back"), UISound::Click, [this] { GoTo(PanelName::HousePanel); });
  OnTap(GetChild("com_refresh/btn_refresh"), UISound::Click,
        [] { ShowPanel(PanelName::RefreshWindow, std::make_shared<RefreshWindowItem>()); });
  GetChild<ui::List>("com_market/list_btn").SetRenderer(this, &BlackPanel::RenderTab);
  GetChild<ui::List>("com_market/list_stroe").SetRenderer(this, &BlackPanel::ItemRender_Shop);
}

void BlackPanel::OnAddEvent() {
  EngineNotifications::BlackMartChange.Add(this, [this] { RefreshIfShown(); });
  // A change of home items redraws just the coins; the goods are left alone.
  EngineNotifications::HomeItemChanged.Add(this, [this] { ShowBlackCoins(GetChild("com_bmcoin")); });
}

void BlackPanel::DoShowAnimation() {
  // Each showing starts at the highest level reached, whatever tab was open before.
  curSelectLevel = HomeManager::Instance().blackMartLevel();
  HomeWindow::DoShowAnimation();
}

void BlackPanel::Refresh() {
  const HomeManager& home = HomeManager::Instance();
  // The selection counts from 0 and the shop's levels from 1, so selection 2 loads level 3.
  curLevelEntites = HomeManager::GetShopDataByLevel(curSelectLevel + 1);
  ui::List& stalls = GetChild<ui::List>("com_market/list_btn");
  // A blackMartLevel of 2 gives three tabs. At 0 there would be a single one, with nothing to
  // choose, so the list is hidden.
  stalls.SetCount(home.blackMartLevel() + 1);
  stalls.SetVisible(stalls.Count() > 1);
  GetChild<ui::List>("com_market/list_stroe").SetCount(std::ssize(curLevelEntites));
  ShowBlackCoins(GetChild("com_bmcoin"));
  // The button is disabled once refreshShop() is true, the same condition under which
  // RefreshWindow refuses.
  GetChild("com_refresh/btn_refresh").SetEnabled(!home.refreshShop());
  Countdown::Show(GetChild<ui::Text>("com_refresh/text_time"), {.end = Countdown::Midnight()});
}

void BlackPanel::RenderTab(int level, ui::Panel& tab) {
  ui::Button& button = tab.As<ui::Button>();
  button.SetTitle(Format(TranslateText("market_stall"), level + 1));
  button.SetSelected(level == curSelectLevel);
  OnTap(button, UISound::Click, [this, level] {
    curSelectLevel = level;
    Refresh();
  });
}

void BlackPanel::ItemRender_Shop(int index, ui::Panel& row) {
  const HomeManager& home = HomeManager::Instance();
  const BlackMarketShopEntity& goods = *curLevelEntites[index];
  ui::Panel& card = row.Child("btn_goods");
  ShowMarketGoods(card, goods);
  const int left = home.GetShopBuyTime(goods);
  card.Child<ui::Text>("text_left").SetText(left > 0 ? Format(TranslateText("market_left"), left) : "");

  // Decided at drawing time and captured, so the sound and the action of a tap agree with the page
  // shown. Sold-out goods give the lock sound and open nothing.
  const bool isSoldOut = !home.CanBuyShopEntity(goods);
  row.GetController("sold").SetPage(isSoldOut ? 1 : 0);
  OnTap(card, isSoldOut ? UISound::LockSound : UISound::Click, [&goods, isSoldOut] {
    if (!isSoldOut) ShowPanel(PanelName::BMBuyWindow, std::make_shared<BuyBmWindowItem>(goods));
  });
}
