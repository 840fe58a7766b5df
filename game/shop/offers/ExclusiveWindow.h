#pragma once

#include "game/shop/OfferWindow.h"

// The ice breaker: some of everything, once, at a tenth of its worth.
class ExclusiveWindow : public OfferWindow {
 public:
  static constexpr std::string_view kRow = "71";

 private:
  void Fill() override;
  void Buy(const Deal& deal) override;
  void OnClosed(Outcome outcome) override;
};
