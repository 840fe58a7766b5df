#pragma once

#include "game/shop/OfferWindow.h"

// The coins that can be bought once a day.
class DayMoneyWindow : public OfferWindow {
 public:
  DayMoneyWindow() : OfferWindow({.whenDeclined = HideMode::Keep, .closesAtThePress = true}) {}
  static constexpr std::string_view kRow = "18";

 private:
  void Fill() override;
};
