#pragma once

#include "engine/scene/Component.h"

// Marks something of a `CityLife` that a mission may have to do without. It takes up the `Spline` beside it, or else
// the spot where it stands.
class GivesWay : public Component {
 public:
  float radius = 1.4f;  // of a ball around it, which no line of fire may touch
  // Metres that it keeps from all that a level places and from their routes; and from those whom the player is after.
  float room = 2;
  float roomForTargets = 2;

  DESCRIBE(GivesWay, (Component), radius, room, roomForTargets)
};
