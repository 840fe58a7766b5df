#pragma once

#include "game/shop/OfferWindow.h"

// A pack with a weapon: the row of its record.
class LibaoNewWindow : public OfferWindow {
 public:
  LibaoNewWindow() : OfferWindow({.whenDeclined = HideMode::Keep, .closesAtThePress = true}) {}

 private:
  void Fill() override;
};
