#pragma once

#include "engine/scene/Component.h"

// Something beside or above the road that moves when the car comes: a train, a boat, whoever drives to work.
class RoadTraveller : public Component {
 public:
  Vec3 speed;               // metres a second
  float startsAhead = 200;  // metres before the car, so that it is always met in the same place

  void OnFrame() override;

 private:
  bool isUnderWay = false;

  DESCRIBE(RoadTraveller, (Component), speed, startsAhead)
};
