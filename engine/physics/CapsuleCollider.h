/*
 * Describes a capsule by radius, full height and the axis it lies along; unless told otherwise it
 * stands upright.
 */
#pragma once

#include "engine/base/Enum.h"
#include "engine/physics/Collider.h"

NAMED_ENUM(CapsuleAxis, X, Y, Z);

class CapsuleCollider : public Collider {
 public:
  Vec3 center;
  float radius = 0.5f;
  float height = 2;  // from tip to tip
  CapsuleAxis axis = CapsuleAxis::Y;

  PlacedShape Placed() const override;

  DESCRIBE(CapsuleCollider, (Collider), center, radius, height, axis)
};
