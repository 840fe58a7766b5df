#pragma once

#include "game/shop/OfferWindow.h"

// A notice that names a part of the equipped weapon as worth upgrading. It sells nothing.
class UpDiscountWindow : public OfferWindow {
 public:
  UpDiscountWindow() : OfferWindow({.whenDeclined = HideMode::Keep}) {}

 private:
  void Fill() override;
};
