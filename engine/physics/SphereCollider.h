#pragma once

#include "engine/physics/Collider.h"

class SphereCollider : public Collider {
 public:
  Vec3 center;
  float radius = 0.5f;  // grows with the largest of the three scales

  PlacedShape Placed() const override;

  DESCRIBE(SphereCollider, (Collider), center, radius)
};
