#pragma once

#include "engine/base/Math.h"

// What has gone farther than this many metres since the last step was placed anew: it touched nothing on its way.
inline constexpr float kLongestWayInStep = 5;

// Where something is and how it is turned, in the world.
struct Pose {
  Vec3 position{};
  Quat rotation{};

  bool operator==(const Pose&) const = default;
};
