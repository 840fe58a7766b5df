#pragma once

#include <vector>

#include "engine/base/Math.h"

class GivesWay;
class MissionCtrl;
class SceneObject;

// The room that a level takes up: where its things stand, where its actors may go, and the lines of fire to all that.
class Playground {
 public:
  explicit Playground(const MissionCtrl& mission);

  bool IsDisturbedBy(const GivesWay& thing) const;

 private:
  struct Spot {
    Vec3 position;
    float radius = 0;
    bool ofTarget = false;
  };

  void AddWaysOf(const SceneObject& actor, bool isTarget);

  Vec3 eye;
  std::vector<Spot> spots;
};
