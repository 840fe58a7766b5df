#pragma once

#include "game/shop/OfferWindow.h"

// The dancer's suit, on a figure that dances in it.
class TolvaneWindow : public OfferWindow {
 public:
  static constexpr std::string_view kRow = "93";
  void DoShowAnimation() override;

 private:
  void Fill() override;
};
