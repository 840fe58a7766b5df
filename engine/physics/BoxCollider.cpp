/*
 * Places the box in the world; a size of 2 under a scale of -3 gives a half size of 3.
 */
#include "engine/physics/BoxCollider.h"

#include "engine/scene/SceneObject.h"

PlacedShape BoxCollider::Placed() const {
  PlacedShape shape = PlacedAt(center);
  shape.halfSize = Abs(size * Object().Scale()) / 2.0f;
  return shape;
}
