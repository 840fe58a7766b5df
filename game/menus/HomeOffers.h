#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/ui/PanelName.h"
#include "game/ui/records/ActionItemBase.h"

// A card of the home screen's rows of offers and festivals.
struct HomeOffer {
  PanelName::Id window;
  std::string titleId;
  std::string picture;
  std::shared_ptr<ActionItemBase> record = {};
  bool hasDot = false;  // something waits there to be claimed
};

// Those that the player can take up now, in the order of the row.
std::vector<HomeOffer> DueHomeOffers();
// Autumn's festival in its season, or while a gift waits there, and only what he hasn't got yet; winter's, which is the
// way to the candy shop and goes by that name the rest of the year; and the jackpot.
std::vector<HomeOffer> DueHomeFestivals();
