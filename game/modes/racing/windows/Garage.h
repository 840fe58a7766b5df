#pragma once

#include <optional>
#include <vector>

#include "game/progression/ItemType.h"

struct RacingCarEntity;
struct RacingEntity;

// The garage's rules: which tracks may be driven, and what cars cost.
namespace Garage {

struct Price {
  ItemType currency = ItemType::None;
  int amount = 0;
};

// In their order, without the endless road.
std::vector<const RacingEntity*> Tracks();
// The first one is, and each whose predecessor is won.
bool IsOpen(const RacingEntity& track);
// The first that is not won, or else the last. Null without tracks.
const RacingEntity* NextTrack();

// Of the car itself or, once it is owned, of its next level. Nothing at the top level, and where the row names none.
std::optional<Price> NextPrice(const RacingCarEntity& car);
// Pays that price. A car that is bought is selected. False, with nothing changed, if it can't be paid.
bool BuyNext(const RacingCarEntity& car);

}  // namespace Garage
