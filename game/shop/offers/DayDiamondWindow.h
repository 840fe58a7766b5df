#pragma once

#include "game/shop/OfferWindow.h"

// The diamonds that can be bought once a day.
class DayDiamondWindow : public OfferWindow {
 public:
  DayDiamondWindow() : OfferWindow({.whenDeclined = HideMode::Keep, .closesAtThePress = true}) {}
  static constexpr std::string_view kRow = "19";

 private:
  void Fill() override;
};
