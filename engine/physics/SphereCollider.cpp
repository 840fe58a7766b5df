/*
 * Gives the sphere's shape in the world; Abs keeps the radius positive under a negative scale.
 */
#include "engine/physics/SphereCollider.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"

PlacedShape SphereCollider::Placed() const {
  const Vec3 radii = Abs(Object().Scale() * radius);
  PlacedShape shape = PlacedAt(center);
  shape.radius = std::max({radii.x, radii.y, radii.z});
  return shape;
}
