#pragma once

#include <optional>
#include <vector>

#include "engine/base/Service.h"
#include "engine/physics/ColliderSet.h"
#include "engine/physics/ContactFinder.h"
#include "engine/physics/LayerTable.h"
#include "engine/physics/Simulation.h"

struct RayHit {
  Ref<Collider> collider;
  Ref<SceneObject> object;  // the collider's, with tag and layer
  Vec3 point;
  Vec3 normal;  // against the ray
  float distance = 0;
};

// Rays, overlaps, bodies and contacts. Queries see every enabled collider, triggers too, where it is at that very
// moment.
class PhysicsWorld : public Service<PhysicsWorld> {
 public:
  Vec3 gravity{0, -9.81f, 0};
  LayerTable touchingLayers = LayerTable::AllTouching();  // the game puts in its own

  // Replaces `hits` by the first point of each collider on the way, nearest first. A ray doesn't meet the box, sphere
  // or capsule that it starts in. `length` may be kInfinity.
  void RayAll(const Ray& ray, float length, LayerMask layers, std::vector<RayHit>& hits) const;
  std::optional<RayHit> RayNearest(const Ray& ray, float length, LayerMask layers) const;
  // The nearest thing between two points; none when the sight is free.
  std::optional<RayHit> Between(Vec3 from, Vec3 to, LayerMask layers) const;

  // A mesh has no inside: only its triangles are touched.
  bool SphereTouchesAny(Vec3 center, float radius, LayerMask layers) const;
  void SphereAll(Vec3 center, float radius, LayerMask layers, std::vector<Ref<Collider>>& touched) const;
  void ShapeAll(const PlacedShape& shape, LayerMask layers, std::vector<Ref<Collider>>& touched) const;

  // The engine's. A step is `BeginStep`, the components' step hooks, `FinishStep`; after a frame's steps, even none,
  // `ShowBodies` places the free bodies between their last two poses.
  void BeginStep();
  void FinishStep();
  void ShowBodies();

  // Where this folder's components sign in and out.
  ColliderSet colliders;
  Simulation simulation;

 private:
  ContactFinder contacts;
};

inline PhysicsWorld& Physics() { return PhysicsWorld::Current(); }
