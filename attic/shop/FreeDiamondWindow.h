#pragma once

#include "game/shop/OfferWindow.h"

// An older form of the shop's diamonds for a video.
class FreeDiamondWindow : public OfferWindow {
 public:
  FreeDiamondWindow() : OfferWindow({.buyButton = "btn_ads", .whenDeclined = HideMode::Keep}) {}

 private:
  void Fill() override;
};
