/*
 * Passes the platform's coin amount to the Offer of QuickBuyWindow.
 */
#include "attic/shop/MoneyWindow.h"

#include "game/sdk/QZSDKManager.h"

void MoneyWindow::Fill() { Offer(ItemType::Coin, QZSDKManager::Instance().videoCoin, AdPosition::kCoins); }
