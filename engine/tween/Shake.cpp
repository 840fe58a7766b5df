/*
 * Builds a fading zigzag of offsets once, then samples it by time. All randomness is spent in the
 * constructor, so OffsetAt gives the same answer for the same share.
 */
#include "engine/tween/Shake.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Random.h"
#include "engine/tween/Ease.h"

namespace {

constexpr int kFewestJolts = 2;
constexpr int kMostJolts = 1000;
constexpr float kAbout = 180;

}  // namespace

Shake::Shake(float seconds, Vec3 strength, int vibrato, float randomness, RandomGenerator& random) {
  const int jolts = std::clamp(ToInt(static_cast<float>(vibrato) * seconds), kFewestJolts, kMostJolts);
  float heading = random.Range(-kAbout, kAbout);
  turningPoints.emplace_back();
  for (int jolt = 0; jolt < jolts - 1; ++jolt) {
    const float tilt = random.Range(-randomness, randomness);
    const Vec3 direction = Quat::AngleAxis(tilt, Vec3::Up) * Quat::AngleAxis(heading, Vec3::Forward) * Vec3::Right;
    // With 10 jolts a second for 0.5 seconds there are 5 jolts, hence 4 points between the two
    // zeros, scaled by 1, 0.8, 0.6 and 0.4.
    const float fade = 1 - static_cast<float>(jolt) / static_cast<float>(jolts);
    turningPoints.push_back(direction * strength * fade);
    heading += kAbout + random.Range(-randomness, randomness);
  }
  turningPoints.emplace_back();
}

Vec3 Shake::OffsetAt(float share) const {
  const size_t last = turningPoints.size() - 1;
  const float along = Clamp01(share) * static_cast<float>(last);
  // At share 1 `along` equals `last`; the cap keeps from + 1 in range and lands on the final zero.
  const size_t from = std::min(static_cast<size_t>(along), last - 1);
  return Lerp(turningPoints[from], turningPoints[from + 1], Eased(Ease::OutQuad, along - static_cast<float>(from)));
}
