#pragma once

#include "game/npc/actions/Movement.h"

// Follows a smooth curve through the waypoints: a point runs along the curve, and the actor chases it.
class SplineMove : public Movement {
 public:
  SplineMove() : Movement("Spline") {}

  std::vector<MoveAction> splineActions;

 private:
  std::vector<ActionEntry*> Entries() override { return AllOf(splineActions); }
  bool Prepare() override;
  void BeginWork() override;
  void LogicMove() override;
  void DoComplete() override;

  void SampleCurve();
  bool IsNear(Vec3 point) const;
  void PassWaypoints();
  void AdvanceSample();

  std::vector<Vec3> splinePoints;
  int currentPoint = 0;
  bool samplesForward = true;
  int effectWaypoint = -1;  // the last that was passed
  Vec3 startPosition;
  Vec3 targetPosition;  // the point that is chased
  Vec3 lookDirection;

  DESCRIBE(SplineMove, (Component), splineActions)
};
