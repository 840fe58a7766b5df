#pragma once

#include "game/shop/OfferWindow.h"

// Diamonds and coins for a video.
class AdsWindow : public OfferWindow {
 public:
  AdsWindow() : OfferWindow({.buyButton = "btn_ads"}) {}

 private:
  void Fill() override;
};
