#pragma once

#include "attic/shop/QuickBuyWindow.h"

// An older form of LackItemWindow, for diamonds.
class DiamondWindow : public QuickBuyWindow {
 private:
  void Fill() override;
  void OnClosed(Outcome outcome) override;
};
