/*
 * Offers a video deal whose coins are twice the dynamic mission reward, so that a reward of 150
 * gives `Item_Coin_300`, and whose `mark` sets the ads time.
 */
#include "game/shop/offers/AdsSugarWindow.h"

#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/modes/TowerDefenseMgr.h"
#include "game/sdk/QZSDKManager.h"

void AdsSugarWindow::Fill() {
  const int coins = 2 * MissionsManager::Instance().GetDynamicReward();
  Deal deal = Deal::ForVideo(Format("Item_Candy_80,Item_Coin_{0}", coins), AdPosition::kOffer);
  deal.mark = [] { TowerDefenseMgr::Instance().SetAdsTime(); };
  Present(deal);
}
