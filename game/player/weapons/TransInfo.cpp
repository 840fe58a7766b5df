/*
 * Inverts a pose's curve by bisection, for curves that rise or fall.
 */
#include "game/player/weapons/TransInfo.h"

namespace {

constexpr int kMostHalvings = 32;
constexpr float kTolerance = 0.01f;

}  // namespace

float TransInfo::GetCurveXbyY(float y) const {
  const bool falls = curve.Evaluate(0) > curve.Evaluate(1);
  float timeOfLess = falls ? 1 : 0;
  float timeOfMore = 1 - timeOfLess;
  float time = 0.5f;
  // For 0.25 on a straight curve, 0.5 is too much, so the next try is 0.25. The cap ends the
  // search for values never reached.
  for (int halvings = 0; halvings < kMostHalvings && std::abs(curve.Evaluate(time) - y) > kTolerance; ++halvings) {
    (y < curve.Evaluate(time) ? timeOfMore : timeOfLess) = time;
    time = (timeOfLess + timeOfMore) / 2;
  }
  return time;
}
