#pragma once

#include "attic/shop/QuickBuyWindow.h"

// An older form of LackItemWindow, for coins.
class MoneyWindow : public QuickBuyWindow {
 private:
  void Fill() override;
};
