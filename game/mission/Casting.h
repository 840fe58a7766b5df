#pragma once

#include "engine/scene/Component.h"

// On a level's root: gives each mission a company of its own, in which nobody meets his double. Every `PasserBy` is
// drawn from those whom the table Npc names as stand-ins for him; the others have the heads that it lists for them, one
// each, and begin with another in each mission. Targets have the first half of a list for themselves while it lasts.
// But where some of a kind are sought and some are not, they all stay alike, with one of those heads: to tell them
// apart is the player's task. Below a hat only those are seen whose hair fits it. A `PasserBy` who stands freely also
// leaves his place by a small step.
class Casting : public Component {
 public:
  void OnCreate() override;

  DESCRIBE(Casting, (Component))
};
