#pragma once

#include "game/shop/OfferWindow.h"

// The shop's pack with the rifle of the player's chapter, offered after a sign-in.
class CombinGiftPackWindow : public OfferWindow {
 public:
  CombinGiftPackWindow() : OfferWindow({.closeButton = "btn_quit"}) {}
  void OnInit() override;

 private:
  void Fill() override;
  void GoToShop();
};
