#pragma once

#include "game/homebase/HomeWindow.h"

struct BlackMarketShopEntity;

// Asks before a row of the black market is bought, and buys it.
class BMBuyWindow : public HomeWindow {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 private:
  void Buy();

  const BlackMarketShopEntity* curEntity = nullptr;
};
