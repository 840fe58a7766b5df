#pragma once

#include "engine/physics/Spline.h"

// Leads its object's children along the `Spline` beside it, evenly spaced and for ever: the cars of a lane, somebody
// who strolls round. On an open path they come out of nothing at its start, and dwindle away at its end.
class Procession : public Component {
 public:
  float speed = 1;  // metres a second
  float phase = 0;  // where on the path the first of them is, 0 to 1

  void OnStart() override;
  void OnFrame() override;

 private:
  Ref<Spline> path;
  float length = 0;

  DESCRIBE(Procession, (Component), speed, phase)
};
