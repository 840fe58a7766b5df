/*
 * Gathers the colliders below an object before it registers the group, since registering marks
 * each member gathered.
 */
#include "engine/physics/ColliderGroup.h"

#include <algorithm>

#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/SceneObject.h"

void ColliderGroup::OnEnable() {
  const auto below = Object().FindAllBelow<Collider>(Inactive::Include);
  members.assign(below.begin(), below.end());
  Physics().colliders.Add(*this);
}

void ColliderGroup::OnDisable() { Physics().colliders.Remove(*this); }

Vec3 ColliderGroup::Center() const { return Object().Position(); }

float ColliderGroup::Reach() const {
  const Vec3 scale = Abs(Object().Scale());
  // The largest axis counts: radius 2 under scale (1, -3, 2) reaches 6.
  return radius * std::max({scale.x, scale.y, scale.z});
}
