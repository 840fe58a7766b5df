#pragma once

// For this folder's source files only: it brings the physics library's headers with it.

#include <BulletCollision/CollisionShapes/btCollisionShape.h>
#include <BulletDynamics/Dynamics/btDynamicsWorld.h>
#include <BulletDynamics/Dynamics/btRigidBody.h>

#include <cstdint>
#include <memory>

#include "engine/physics/PlacedShape.h"
#include "engine/scene/LayerMask.h"

class ColliderGroup;

// A solid collider as one step finds it.
struct SolidPart {
  uint64_t serial = 0;
  int layer = 0;
  LayerMask touchedLayers;
  const ColliderGroup* group = nullptr;  // only compared
  PlacedShape shape;

  // Whether a body that was built from `other` serves for this one too, wherever the two lie.
  bool IsLike(const SolidPart& other) const;
};

// What the simulation keeps of a thing while it is in its world.
class SolidBody {
 public:
  SolidBody(const SolidBody&) = delete;
  SolidBody& operator=(const SolidBody&) = delete;

  btRigidBody& Native() const { return *native; }

 protected:
  explicit SolidBody(btDynamicsWorld& world) : world(world) {}
  ~SolidBody();

  static std::unique_ptr<btCollisionShape> ConvexShapeOf(const PlacedShape& shape);

  // With `shape` set. The body takes the layer of `part`.
  void Enter(const btTransform& placement, float mass, const SolidPart& part);
  void WakeNeighbours() const;

  btDynamicsWorld& world;
  std::unique_ptr<btCollisionShape> shape;
  std::unique_ptr<btRigidBody> native;
};
