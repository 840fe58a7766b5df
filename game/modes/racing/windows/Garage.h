#pragma once

#include <optional>

#include "game/progression/ItemType.h"

struct RacingCarEntity;

// What cars cost.
namespace Garage {

struct Price {
  ItemType currency = ItemType::None;
  int amount = 0;
};

// Of the car itself or, once it is owned, of its next level. Nothing at the top level, and where the row names none.
std::optional<Price> NextPrice(const RacingCarEntity& car);
// Pays that price. A car that is bought is selected. False, with nothing changed, if it can't be paid.
bool BuyNext(const RacingCarEntity& car);

}  // namespace Garage
