#pragma once

#include "game/shop/OfferWindow.h"

// An older form of LackItemWindow, for stamina. A purchase goes on with `FairyUIManager::buyPowerAction`.
class PowerWindow : public OfferWindow {
 public:
  PowerWindow() : OfferWindow({.closeButton = "btn_quit"}) {}

 private:
  void Fill() override;
  void OnClosed(Outcome) override;
};
