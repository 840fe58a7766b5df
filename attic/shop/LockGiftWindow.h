#pragma once

#include "game/shop/OfferWindow.h"

// The gift that unlocks the iOS edition. It can't be closed before it has come in.
class LockGiftWindow : public OfferWindow {
 public:
  LockGiftWindow() : OfferWindow({.whenDeclined = HideMode::Keep, .whenBought = HideMode::Destroy}) {}
  void DoShowAnimation() override;

 private:
  void Fill() override;
};
