/*
 * Asks one question for two purposes: restocking the black market or exchanging an errand. The
 * type in the argument selects the texts, the price, the check and the final action. Confirm
 * checks the offer, then takes the coins, and only then makes the change.
 */
#include "game/homebase/market/RefreshWindow.h"

#include "engine/ui/Ui.h"
#include "game/progression/home/HomeManager.h"
#include "game/ui/pieces/PriceButton.h"

void RefreshWindow::OnInit() {
  ClosesOn(GetChild("refreshlabel/btn_cancel"));
  GetChild("refreshlabel/btn_yes").SetClick(this, &RefreshWindow::Confirm);
}

void RefreshWindow::DoShowAnimation() {
  const auto question = Argument<RefreshWindowItem>();
  if (!question) return HideCurPanel();
  item = *question;
  const bool isMarket = item.type == RefreshType::BlackShop;
  GetChild<ui::Label>("refreshlabel").SetTitleId(isMarket ? "market_refresh" : "errand_exchange");
  // item.task is read only for an errand; a question about the market is made without one.
  GetChild<ui::Text>("refreshlabel/text_name").SetTextId(isMarket ? "house_market" : item.task->taskTitle);
  GetChild<ui::Text>("refreshlabel/text_info").SetTextId(isMarket ? "market_refresh_info" : "errand_exchange_info");
  PriceButton::Show(GetChild("refreshlabel/label_price"), HomeItemType::BlackCoin, Price());
  HomeWindow::DoShowAnimation();
}

// Used for the label and again for the payment, so both follow the same rule.
int RefreshWindow::Price() const {
  const bool isMarket = item.type == RefreshType::BlackShop;
  return isMarket ? HomeManager::kMarketRefreshPrice : HomeManager::Instance().GetRefreshPrice();
}

bool RefreshWindow::IsStillOnOffer() const {
  const HomeManager& home = HomeManager::Instance();
  return item.type == RefreshType::BlackShop ? !home.refreshShop() : home.CanSwitchTask(*item.task);
}

void RefreshWindow::Confirm() {
  // Checked again on confirming, since the offer may have lapsed while the question was open; no
  // coins are taken then.
  if (!IsStillOnOffer()) return ShowTip(TranslateText("house_nothing_else"));
  HomeManager& home = HomeManager::Instance();
  if (!home.Cost(HomeItemType::BlackCoin, Price())) return ShowTip(TranslateText("黑市币不足"));
  if (item.type == RefreshType::BlackShop) {
    home.RefreshBlackShop();
  } else {
    home.SwitchTask(*item.task);
  }
  DestoryCurPanel();
}
