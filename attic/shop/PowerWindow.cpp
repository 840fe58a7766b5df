/*
 * Offers one stamina for a video or ten for 60 diamonds. Both deals carry the pending action of
 * whoever opened the window.
 */
#include "attic/shop/PowerWindow.h"

#include "game/sdk/QZSDKManager.h"
#include "game/ui/records/ActionItem.h"

namespace {

constexpr int kTenStaminaPrice = 60;  // diamonds

}  // namespace

void PowerWindow::Fill() {
  const auto offerDiamonds = [] { ItemManager::Instance().ShowLackItem(kTenStaminaPrice, ItemType::Diamond); };
  Deal one = Deal::ForVideo("Item_Power_1", AdPosition::kStamina);
  Deal ten = Deal::ForDiamonds("Item_Power_10", kTenStaminaPrice, CostType::购买体力, offerDiamonds);
  const std::shared_ptr<ActionItem> pending = FairyUIManager::Instance().buyPowerAction;
  one.popup = ten.popup = Popup::No;
  // Without a pending action both marks stay empty.
  if (pending) one.mark = ten.mark = pending->yesAction;
  Stock("lab_ads", one, "btn_ad");
  Stock("lab_mid", ten);
}

// Cleared on every outcome, so a later opening can't run an old action.
void PowerWindow::OnClosed(Outcome) { FairyUIManager::Instance().buyPowerAction = nullptr; }
