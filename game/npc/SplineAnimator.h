#pragma once

#include "engine/physics/Spline.h"

// Steps ahead the way that the object faces, and puts it back on the nearest place of the path, whose parameter it
// gives. Near the path's end the object no longer turns.
float StepAlong(const Spline& path, SceneObject& object, float metres, SplineWrap wrap);

// Moves its object along a path at a steady speed. Each step searches the whole path: for many, take a `Procession`.
class SplineAnimator : public Component {
 public:
  Ref<Spline> spline;
  SplineWrap wrapMode = SplineWrap::Clamp;
  float realSpeed = 1;  // metres a second
  float clampedParam = 0;

  void OnFrame() override;

  DESCRIBE(SplineAnimator, (Component), spline, wrapMode, realSpeed)
};
