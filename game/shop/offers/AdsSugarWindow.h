#pragma once

#include "game/shop/OfferWindow.h"

// Candy and coins for a video, offered after a tower defence.
class AdsSugarWindow : public OfferWindow {
 public:
  AdsSugarWindow() : OfferWindow({.buyButton = "btn_ads"}) {}

 private:
  void Fill() override;
};
