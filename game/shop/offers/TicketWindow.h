#pragma once

#include "game/shop/OfferWindow.h"

// Tickets for diamonds, for a player who would start an endless run without one.
class TicketWindow : public OfferWindow {
 public:
  TicketWindow() : OfferWindow({.closeButton = "btn_quit"}) {}

 private:
  void Fill() override;
};
