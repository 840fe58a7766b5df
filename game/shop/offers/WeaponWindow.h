#pragma once

#include "game/shop/OfferWindow.h"

// The weapon that the player has just tried in target practice, at a discount.
class WeaponWindow : public OfferWindow {
 private:
  void Fill() override;
  void Buy(const Deal& deal) override;
  void OnClosed(Outcome) override;
};
