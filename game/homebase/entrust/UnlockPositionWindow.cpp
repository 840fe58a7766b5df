/*
 * Offers one more desk for diamonds: Refresh reads and shows the price, and Buy charges it and has
 * HomeManager unlock the desk.
 */
#include "game/homebase/entrust/UnlockPositionWindow.h"

#include "engine/base/Log.h"
#include "engine/ui/Ui.h"
#include "game/progression/ItemManager.h"
#include "game/progression/home/HomeManager.h"
#include "game/ui/pieces/PriceButton.h"

void UnlockPositionWindow::OnInit() {
  ClosesOn(GetChild("label_unlockposition/btn_cancel"));
  GetChild("label_unlockposition/btn_yes").SetClick(this, &UnlockPositionWindow::Buy);
}

void UnlockPositionWindow::Refresh() {
  // Kept in the member so that Buy charges exactly the amount on the button.
  price = HomeManager::Instance().GetPrice();
  PriceButton::Show(GetChild("label_unlockposition/label_price"), ItemType::Diamond, price);
}

void UnlockPositionWindow::Buy() {
  // Cost both tests and pays; when it fails, nothing is unlocked and the window stays open.
  if (!ItemManager::Instance().Cost(ItemType::Diamond, price, CostType::None)) {
    return ShowTip(TranslateText("钻石不足"));
  }
  HomeManager::Instance().UnlockEntrustCount();
  Log::Info("解锁新的席位{0}", price);  // "a new desk is unlocked"
  HideCurPanel();
}
