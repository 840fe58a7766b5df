#pragma once

#include "game/homebase/HomeWindow.h"

struct BlackMarketShopEntity;

struct BuyBmWindowItem : ActionItemBase {
  const BlackMarketShopEntity* entity = nullptr;
};

// Asks before a row of the black market is bought, and buys it.
class BMBuyWindow : public HomeWindow {
 public:
  static void Ask(const BlackMarketShopEntity& row);

  void OnInit() override;
  void DoShowAnimation() override;

 private:
  void Buy();

  const BlackMarketShopEntity* curEntity = nullptr;
};
