#pragma once

#include <vector>

#include "engine/physics/Spline.h"

// Moves its object along a path of the trial street, facing the way it goes: a walker or a car.
class StreetTraveller : public Component {
 public:
  Ref<Spline> path;
  SplineWrap wrap = SplineWrap::PingPong;
  float start = 0;  // along the path; with ping-pong, 1 to 2 is the way back
  float speed = 1;  // metres a second
  std::vector<Ref<SceneObject>> wheels;

  void OnStart() override;
  void OnFrame() override;

 private:
  void Place(float mostDegreesOfTurn);

  float progress = 0;
  float pathLength = 0;

  DESCRIBE(StreetTraveller, (Component), path, wrap, start, speed, wheels)
};
