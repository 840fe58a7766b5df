#pragma once

#include "game/shop/OfferWindow.h"

// A small pack of diamonds and coins, once.
class LibaoExWindow : public OfferWindow {
 public:
  LibaoExWindow() : OfferWindow({.whenDeclined = HideMode::Keep}) {}
  static constexpr std::string_view kRow = "25";

 private:
  void Fill() override;
};
