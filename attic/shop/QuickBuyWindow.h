#pragma once

#include "game/shop/OfferWindow.h"

// A currency for a video, and in the two packs that `FairyUIManager::buyActionItem` names and buys.
class QuickBuyWindow : public OfferWindow {
 protected:
  void Offer(ItemType currency, int forAVideo, int adPosition);
  void OnClosed(Outcome) override;
};
