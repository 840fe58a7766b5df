/*
 * Answers ray and overlap queries about the colliders, and frames each step of the simulation. A
 * query hands the collider set a coarse test by distance, drops candidates on other layers, and
 * then tests the rest exactly, as they are placed at that moment. What passes goes to a small
 * callback that sorts the hits, keeps the nearest or collects them.
 */
#include "engine/physics/PhysicsWorld.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/scene/SceneObject.h"

namespace {

template <class Report>
void ForEachHit(const ColliderSet& colliders, Ray ray, float length, LayerMask layers, Report report) {
  // `CastRay` measures along a unit vector, so callers may pass a direction of any length. A zero
  // direction reports nothing, nor does a length that is zero, negative or NaN.
  ray.direction = Normalize(ray.direction);
  if (ray.direction == Vec3::Zero || !(length > 0)) return;

  const auto isNear = [&](Vec3 center, float reach) { return PassesNear(ray, length, center, reach); };
  colliders.ForEachCandidate(isNear, [&](Collider& collider) {
    if (!layers.Has(collider.Object().layer)) return;
    if (const auto met = CastRay(collider.Placed(), ray, length)) {
      report(RayHit{&collider, &collider.Object(), ray.PointAt(met->distance), met->normal, met->distance});
    }
  });
}

template <class Report>
void ForEachTouched(const ColliderSet& colliders, const PlacedShape& by, LayerMask layers, Report report) {
  const auto isNear = [&, ownReach = by.Reach()](Vec3 other, float reach) {
    return Distance(by.pose.position, other) <= ownReach + reach;
  };
  colliders.ForEachCandidate(isNear, [&](Collider& collider) {
    if (!layers.Has(collider.Object().layer)) return;
    const PlacedShape shape = collider.Placed();
    const float reach = shape.Reach();
    // A shape without extent touches nothing. The cheap distance is checked with its present reach
    // before the costly exact test.
    if (reach > 0 && isNear(shape.pose.position, reach) && Touches(by, Vec3::Zero, shape)) report(collider);
  });
}

PlacedShape Sphere(Vec3 center, float radius) { return {.pose = {.position = center}, .radius = radius}; }

}  // namespace

void PhysicsWorld::RayAll(const Ray& ray, float length, LayerMask layers, std::vector<RayHit>& hits) const {
  hits.clear();
  ForEachHit(colliders, ray, length, layers, [&](const RayHit& hit) {
    // Keeps the list sorted as it grows: a hit at 2 put into 2, 5 lands between them.
    hits.insert(std::ranges::upper_bound(hits, hit.distance, {}, &RayHit::distance), hit);
  });
}

std::optional<RayHit> PhysicsWorld::RayNearest(const Ray& ray, float length, LayerMask layers) const {
  std::optional<RayHit> nearest;
  ForEachHit(colliders, ray, length, layers, [&](const RayHit& hit) {
    if (!nearest || hit.distance < nearest->distance) nearest = hit;
  });
  return nearest;
}

std::optional<RayHit> PhysicsWorld::Between(Vec3 from, Vec3 to, LayerMask layers) const {
  // When both points are the same, the direction is zero and nothing is met.
  return RayNearest({from, to - from}, Distance(from, to), layers);
}

bool PhysicsWorld::SphereTouchesAny(Vec3 center, float radius, LayerMask layers) const {
  bool any = false;
  ForEachTouched(colliders, Sphere(center, radius), layers, [&](Collider&) { any = true; });
  return any;
}

void PhysicsWorld::SphereAll(Vec3 center, float radius, LayerMask layers, std::vector<Ref<Collider>>& touched) const {
  ShapeAll(Sphere(center, radius), layers, touched);
}

void PhysicsWorld::ShapeAll(const PlacedShape& shape, LayerMask layers, std::vector<Ref<Collider>>& touched) const {
  touched.clear();
  ForEachTouched(colliders, shape, layers, [&](Collider& collider) { touched.emplace_back(&collider); });
}

// Takes back the blend of `ShowBodies`, so that the step starts from the bodies' latest poses.
void PhysicsWorld::BeginStep() { simulation.Show(1); }

void PhysicsWorld::FinishStep() {
  simulation.Step(colliders, touchingLayers, gravity);
  // After the bodies have moved, so that contacts are those of the new poses.
  contacts.Step(colliders, touchingLayers);
}

void PhysicsWorld::ShowBodies() { simulation.Show(Time().StepBlend()); }
