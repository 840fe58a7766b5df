/*
 * Puts a shape into Bullet's world as a rigid body and takes it out again. ConvexShapeOf picks the
 * Bullet shape, and Enter makes the body from `shape`, which must be set by then, and files it
 * under its layers. The destructor undoes this.
 */
#include "engine/physics/SolidBody.h"

#include <BulletCollision/CollisionShapes/btBoxShape.h>
#include <BulletCollision/CollisionShapes/btCapsuleShape.h>
#include <BulletCollision/CollisionShapes/btSphereShape.h>

#include "engine/physics/BulletMath.h"

namespace {

constexpr float kFriction = 0.85f;  // of each side: the two are multiplied
constexpr float kSameSize = 1e-3f;  // metres; a scale wavers in its last digits as things turn
constexpr float kThinnestHalf = 0.005f;

struct Waker : btBroadphaseAabbCallback {
  bool process(const btBroadphaseProxy* proxy) override {
    static_cast<btCollisionObject*>(proxy->m_clientObject)->activate();
    return true;
  }
};

}  // namespace

// The pose is left out, so that a part which only moves still counts as the same.
bool SolidPart::IsLike(const SolidPart& other) const {
  return serial == other.serial && layer == other.layer && touchedLayers == other.touchedLayers &&
         shape.mesh == other.shape.mesh && std::abs(shape.radius - other.shape.radius) < kSameSize &&
         Distance(shape.halfSize, other.shape.halfSize) < kSameSize;
}

SolidBody::~SolidBody() {
  if (!native) return;
  // Has to come before the removal, which takes away the bounds that it searches.
  WakeNeighbours();  // what lay on it must fall
  world.removeRigidBody(native.get());
}

// Tells the forms apart by which measures are zero. Bullet wants a capsule's length without its
// round ends: half a size of 0.3 m and a radius of 0.1 m give 0.6 m, and 0.8 m from tip to tip.
std::unique_ptr<btCollisionShape> SolidBody::ConvexShapeOf(const PlacedShape& shape) {
  if (shape.radius == 0) return std::make_unique<btBoxShape>(ToBullet(Max(shape.halfSize, Vec3::One * kThinnestHalf)));
  if (shape.halfSize.x == 0) return std::make_unique<btSphereShape>(shape.radius);
  return std::make_unique<btCapsuleShapeX>(shape.radius, 2 * shape.halfSize.x);
}

void SolidBody::Enter(const btTransform& placement, float mass, const SolidPart& part) {
  btRigidBody::btRigidBodyConstructionInfo info(mass, nullptr, shape.get(), btVector3(1, 1, 1) * mass);
  info.m_startWorldTransform = placement;
  info.m_friction = kFriction;
  native = std::make_unique<btRigidBody>(info);
  // A part that touches no layer gets no group either, so the filter pairs it with nothing.
  const LayerMask own = part.touchedLayers == LayerMask() ? LayerMask() : LayerMask::Of({part.layer});
  world.addRigidBody(native.get(), static_cast<int>(own.bits), static_cast<int>(part.touchedLayers.bits));
}

void SolidBody::WakeNeighbours() const {
  const btBroadphaseProxy& bounds = *native->getBroadphaseHandle();
  Waker waker;
  world.getBroadphase()->aabbTest(bounds.m_aabbMin, bounds.m_aabbMax, waker);
}
