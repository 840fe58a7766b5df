/*
 * Keeps a collider in the physics world while it is enabled, and gives derived shapes their common
 * start.
 */
#include "engine/physics/Collider.h"

#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/SceneObject.h"

void Collider::OnEnable() { Physics().colliders.Add(*this); }

void Collider::OnDisable() { Physics().colliders.Remove(*this); }

Rigidbody* Collider::Body() const { return Object().FindAbove<Rigidbody>(); }

// Only the center goes through the object's transform here; derived shapes scale their own sizes.
PlacedShape Collider::PlacedAt(Vec3 center) const { return {.pose = {Object().ToWorld(center), Object().Rotation()}}; }
