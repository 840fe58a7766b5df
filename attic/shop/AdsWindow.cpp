/*
 * Writes the goods as a reward code: a dynamic reward of 150 gives
 * "Item_Diamond_10,Item_Coin_300".
 */
#include "attic/shop/AdsWindow.h"

#include "game/progression/campaign/MissionsManager.h"
#include "game/sdk/QZSDKManager.h"

void AdsWindow::Fill() {
  const int coins = 2 * MissionsManager::Instance().GetDynamicReward();
  Present(Deal::ForVideo(Format("Item_Diamond_10,Item_Coin_{0}", coins), AdPosition::kOffer));
}
