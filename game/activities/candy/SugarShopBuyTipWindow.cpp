/*
 * Shows one shop row with its price and carries out the purchase once the player agrees.
 * DoShowAnimation() takes the row and price from the argument, and OnLanguageChange() writes them
 * into the labels. Buy() asks for the candy, and Deliver() records the sale before it gives the
 * reward or opens the choice of a piece.
 */
#include "game/activities/candy/SugarShopBuyTipWindow.h"

#include "engine/ui/Ui.h"
#include "game/core/notifications/RefreshSugarShop.h"
#include "game/data/rows/SugarShopEntity.h"
#include "game/progression/ItemManager.h"
#include "game/progression/festivals/SugarShopMgr.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/EquipChooseWindow.h"
#include "game/ui/pieces/PriceButton.h"
#include "game/ui/pieces/RewardTile.h"
#include "game/ui/records/SugarShopBuyTipWindowItem.h"

void SugarShopBuyTipWindow::OnInit() {
  GetChild("box/btn_yes").SetClick(this, &SugarShopBuyTipWindow::Buy);
  GetChild("box/btn_no").SetClick([this] { Dismiss(); });
}

void SugarShopBuyTipWindow::DoShowAnimation() {
  const auto item = Argument<SugarShopBuyTipWindowItem>();
  if (!item) return DestoryCurPanel();
  row = item->entity;
  // The price is read once, so the sum shown is the sum charged.
  price = SugarShopMgr::Instance().GetDataPrice(*row);
  FairyUIBase::DoShowAnimation();
  GetTransition("show").Play();
}

void SugarShopBuyTipWindow::OnLanguageChange() {
  if (!row) return;
  RewardTile::Show(GetChild("box/label_goods"), row->rewardCode);
  PriceButton::Show(GetChild("box/label_price"), ItemType::Candy, price);
  GetChild<ui::Text>("box/text_name").SetText(SugarShopMgr::GetTitleDesc(*row));
  GetChild<ui::Text>("box/text_info").SetText(Format(TranslateText("popup_candy_desc"), NumConversion(price)));
}

void SugarShopBuyTipWindow::Buy() {
  PlaySound(UISound::Click);
  // Deliver() is handed over as a callback, so the goods wait for ItemManager to settle the cost.
  ItemManager::Instance().Cost(
      ItemType::Candy, price, [this] { Deliver(); }, {}, CostType::None);
}

void SugarShopBuyTipWindow::Deliver() {
  SugarShopMgr::Instance().AddEntity(row->id);
  QZSDKManager::Instance().SendStreamEvent(StreamEventType::SugarShop, row->id);
  if (row->RewardType) {
    // This row's reward is picked by the player, so the next window gets the same argument. It
    // must be passed on before this window is destroyed.
    FairyUIManager::Instance().ShowPanelNew(PanelName::EquipChooseWindow, actionItemBase);
    DestoryCurPanel();
  } else {
    ItemManager::Instance().AddReward(row->rewardCode, Popup::Yes);
    GetTransition("close").Play([this] { DestoryCurPanel(); });
  }
  // Comes after AddEntity(), so listeners see the sale. It uses no member, as the window may
  // already be on its way out.
  EngineNotifications::RaiseSugarShopAction();
}
