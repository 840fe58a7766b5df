#pragma once

#include <vector>

#include "engine/base/Math.h"

class RandomGenerator;

// A zigzag of jolts that starts at zero, fades, and ends at zero. The arguments are those of `Tweener::ShakeRotation`.
class Shake {
 public:
  Shake(float seconds, Vec3 strength, int vibrato, float randomness, RandomGenerator& random);

  Vec3 OffsetAt(float share) const;

 private:
  std::vector<Vec3> turningPoints;  // evenly spread over the time
};
