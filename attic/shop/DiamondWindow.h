#pragma once

#include "game/shop/classic/QuickBuyWindow.h"

// An older form of LackItemWindow, for diamonds.
class DiamondWindow : public QuickBuyWindow {
 private:
  void Fill() override;
  void OnClosed(Outcome outcome) override;
};
