/*
 * Offers diamonds for a video. A declined offer raises the weapon window push, after the base
 * class has dropped buyActionItem.
 */
#include "attic/shop/DiamondWindow.h"

#include "game/core/notifications/WeaponWindowPush.h"
#include "game/sdk/QZSDKManager.h"

void DiamondWindow::Fill() { Offer(ItemType::Diamond, QZSDKManager::Instance().videoDiamond, AdPosition::kDiamonds); }

void DiamondWindow::OnClosed(Outcome outcome) {
  QuickBuyWindow::OnClosed(outcome);
  if (outcome == Outcome::Declined) EngineNotifications::RaiseWeaponWindowPush(true);
}
