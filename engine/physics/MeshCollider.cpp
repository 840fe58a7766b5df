/*
 * Places a mesh by the centre of its bounds, with half sizes kept positive under a mirroring
 * scale.
 */
#include "engine/physics/MeshCollider.h"

#include "engine/scene/SceneObject.h"

PlacedShape MeshCollider::Placed() const {
  if (!mesh) return PlacedAt(Vec3::Zero);
  PlacedShape shape = PlacedAt(mesh->Center());
  shape.mesh = mesh.get();
  shape.meshScale = Object().Scale();
  shape.halfSize = Abs(mesh->HalfSize() * shape.meshScale);
  return shape;
}
