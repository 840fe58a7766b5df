#pragma once

#include "engine/scene/Component.h"
#include "game/combat/EventCue.h"

// Spins its object.
class RotationController : public Component {
 public:
  // Degrees a second, about the object's own axes.
  float speedX = 20;
  float speedY = 30;
  float speedZ = 40;
  EventCues turnEvents;  // at each of these it goes the other way round, with all that turns below it
  float haste = 1;       // so many times as fast as before; 0 stops it, and all swings below it

  void OnStart() override;
  void OnFrame() override;

 private:
  float pace = 1;

  DESCRIBE(RotationController, (Component), speedX, speedY, speedZ, turnEvents, haste)
};
