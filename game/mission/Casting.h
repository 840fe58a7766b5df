#pragma once

#include "engine/scene/Component.h"

// On a level's root: gives each mission a company of its own, in which nobody meets his double. Every `PasserBy` is
// drawn from those whom the table Npc names as stand-ins for him. But of a kind of people among whom somebody is
// sought, all stay alike: to tell them apart is the player's task. They share one of the heads that the table has for
// them, so that the campaign's villains aren't always the same man. Gangs of whom nobody is sought have several. Below
// a hat only those are seen whose hair fits it.
class Casting : public Component {
 public:
  void OnCreate() override;

  DESCRIBE(Casting, (Component))
};
