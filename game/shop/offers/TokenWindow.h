#pragma once

#include "game/shop/OfferWindow.h"

// Medals for diamonds, behind the status bar's counter of them.
class TokenWindow : public OfferWindow {
 private:
  void Fill() override;
};
