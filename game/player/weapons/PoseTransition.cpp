/*
 * Turns elapsed time into a share of the way between two poses, along the curve of the pose being
 * left.
 */
#include "game/player/weapons/PoseTransition.h"

PoseTransition::PoseTransition(const TransInfo& from, const TransInfo& to, Vec3 currentPosition)
    : from(&from), to(&to) {
  const float length = Distance(from.pos, to.pos);
  const float covered = length > 0 ? Distance(currentPosition, from.pos) / length : 0;
  if (covered > 0) time = from.GetCurveXbyY(covered) * from.loopTime;
}

float PoseTransition::Progress() const {
  // A movement without duration is complete at once, which also avoids dividing by zero.
  if (from->loopTime <= 0) return 1;
  return from->curve.Evaluate((time - from->waitTime) / from->loopTime);
}
