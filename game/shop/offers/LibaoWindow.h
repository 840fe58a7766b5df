#pragma once

#include "game/shop/OfferWindow.h"

// A starter pack of diamonds and coins: the row of its record.
class LibaoWindow : public OfferWindow {
 public:
  LibaoWindow() : OfferWindow({.whenDeclined = HideMode::Keep, .closesAtThePress = true}) {}

 private:
  void Fill() override;
};
