#pragma once

#include "game/shop/OfferWindow.h"

// The oldest offer of stamina: one pack, yes or no.
class PowerAddWindow : public OfferWindow {
 public:
  PowerAddWindow()
      : OfferWindow({.buyButton = "btn_ok",
                     .closeButton = "btn_quit",
                     .whenDeclined = HideMode::Keep,
                     .closesAtThePress = true}) {}

 private:
  void Fill() override;
};
