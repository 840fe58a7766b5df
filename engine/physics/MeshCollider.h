#pragma once

#include <memory>

#include "engine/physics/Collider.h"
#include "engine/physics/CollisionMesh.h"

// For what stands still or is moved by hand. On a body that the simulation moves it counts as the box around it.
class MeshCollider : public Collider {
 public:
  std::shared_ptr<CollisionMesh> mesh;  // without one it meets nothing

  PlacedShape Placed() const override;

  DESCRIBE(MeshCollider, (Collider), mesh)
};
