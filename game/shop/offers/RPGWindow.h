#pragma once

#include "game/shop/OfferWindow.h"

// The pack with a rocket launcher, offered after the day's first agent run.
class RPGWindow : public OfferWindow {
 public:
  RPGWindow() : OfferWindow({.whenBought = HideMode::Keep}) {}

 private:
  void Fill() override;
  void Buy(const Deal& deal) override;
};
