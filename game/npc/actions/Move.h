/*
 * Runs the entries of `moveActions` through the shared movement logic, and refuses one without
 * waypoints.
 */
#pragma once

#include "game/npc/actions/Movement.h"

// Walks or drives a route.
class Move : public Movement {
 public:
  Move() : Movement("Move") {}

  std::vector<MoveAction> moveActions;

 private:
  std::vector<ActionEntry*> Entries() override { return AllOf(moveActions); }
  // The base comes first, as it turns `points` and `route` into waypoints.
  bool Prepare() override {
    return Movement::Prepare() && (!Route().waypoints.empty() || Refuse("Move Waypoints null!"));
  }

  DESCRIBE(Move, (Component), moveActions)
};
