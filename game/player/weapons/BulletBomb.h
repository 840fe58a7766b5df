#pragma once

#include <functional>
#include <vector>

#include "engine/base/Vector.h"

class MissionCtrl;
class NpcController;

// The splash of an exploding bullet.
struct BulletBomb {
  Vec3 point;
  float radius = 0;
  std::function<float()> damage;               // asked anew for each person
  std::vector<const NpcController*> spared{};  // those whom the bullet itself has hit

  // Hurts the people and sets off the shootable props within the radius.
  void Burst(const MissionCtrl& mission) const;
};
