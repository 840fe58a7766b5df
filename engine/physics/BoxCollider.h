/*
 * Describes a box by its middle and full edge lengths, before the object's scale.
 */
#pragma once

#include "engine/physics/Collider.h"

class BoxCollider : public Collider {
 public:
  Vec3 center;
  Vec3 size = Vec3::One;

  PlacedShape Placed() const override;

  DESCRIBE(BoxCollider, (Collider), center, size)
};
