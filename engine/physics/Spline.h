#pragma once

#include <vector>

#include "engine/base/Enum.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

NAMED_ENUM(SplineWrap, Clamp, Repeat, PingPong);

// Brings any parameter into 0 to 1.
float WrapParameter(float parameter, SplineWrap wrap);

// A smooth path through points. Its parameter runs from 0 to 1 at an even pace; results are in the world.
class Spline : public Component {
 public:
  std::vector<Vec3> points;  // in the object's own space
  bool closed = false;

  Vec3 PositionAt(float parameter) const;
  Vec3 DirectionAt(float parameter) const;
  Quat OrientationAt(float parameter) const;  // looks along the path, upright
  float PathLength() const;

  // Tries the whole path at intervals of `step`, then `passes` times around the best place, each time ten times finer.
  float NearestParameter(Vec3 point, int passes = 5, float step = 0.01f) const;

 private:
  Vec3 LocalAt(float place) const;  // `place` counts points: 1.5 is between the second and the third
  const std::vector<float>& Distances() const;

  // The way from the start to each of many evenly spaced places, and what it was measured on.
  mutable std::vector<float> distances;
  mutable std::vector<Vec3> measuredPoints;
  mutable bool measuredClosed = false;

  DESCRIBE(Spline, (Component), points, closed)
};
