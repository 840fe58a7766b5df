/*
 * Works out a capsule's place and size in the world, laid along x first and then turned onto its
 * axis.
 */
#include "engine/physics/CapsuleCollider.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/SceneObject.h"

PlacedShape CapsuleCollider::Placed() const {
  constexpr float kQuarterTurn = 90;
  const int along = static_cast<int>(axis);
  const Vec3 scale = Abs(Object().Scale());

  PlacedShape shape = PlacedAt(center);
  // Across its axis a capsule stays round, so the larger of the two scales there counts.
  shape.radius = std::abs(radius) * std::max(scale[(along + 1) % 3], scale[(along + 2) % 3]);
  // Half the straight part without the caps: height 2 and radius 0.5 leave 0.5. A height below
  // twice the radius leaves a sphere.
  shape.halfSize.x = std::max(0.0f, height * scale[along] / 2 - shape.radius);
  if (axis != CapsuleAxis::X) {
    shape.pose.rotation =
        shape.pose.rotation * Quat::AngleAxis(kQuarterTurn, axis == CapsuleAxis::Y ? Vec3::Forward : Vec3::Up);
  }
  return shape;
}
