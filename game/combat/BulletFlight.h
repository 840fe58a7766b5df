#pragma once

#include "engine/base/Vector.h"

// The line that a bullet has flown along, and how near it came to people.
struct BulletFlight {
  static constexpr float kArmsLength = 0.9f;

  Vec3 from;
  Vec3 to;

  // Where it was nearest to one who stands there.
  Vec3 NearestTo(Vec3 feet) const;
  // From him, not from his feet.
  float DistanceTo(Vec3 feet) const;
};
