#pragma once

#include "engine/scene/Component.h"

struct RayHit;
struct Vec3;

// Somebody in the trial street, on a person's model beside its `Ragdoll`: plays one clip until a bullet comes.
class StreetPerson : public Component {
 public:
  int animation = 101;  // an idle, a walk, a run or a special

  void OnStart() override;

  // Those who are down already are only pushed.
  void Fall(const RayHit& hit, Vec3 impulse);

  DESCRIBE(StreetPerson, (Component), animation)
};
