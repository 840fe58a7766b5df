/*
 * Puts a solid collider into the simulation as a kinematic Bullet body and moves it to the pose it
 * is given. An unchanged pose puts it to sleep, a changed one keeps it awake.
 */
#include "engine/physics/FixedBody.h"

#include <BulletCollision/CollisionShapes/btScaledBvhTriangleMeshShape.h>

#include "engine/physics/BulletMath.h"
#include "engine/physics/CollisionMesh.h"

FixedBody::FixedBody(btDynamicsWorld& world, const SolidPart& solid) : SolidBody(world), part(solid) {
  if (part.shape.mesh) {
    mesh = part.shape.mesh->shared_from_this();
    shape = std::make_unique<btScaledBvhTriangleMeshShape>(mesh->Tree(), ToBullet(part.shape.meshScale));
  } else {
    shape = ConvexShapeOf(part.shape);
  }
  // Placement reads `mesh`, so this must come after it is set.
  Enter(Placement(), 0, part);
  native->setCollisionFlags(native->getCollisionFlags() | btCollisionObject::CF_KINEMATIC_OBJECT);
}

void FixedBody::MoveTo(const Pose& pose) {
  if (pose == part.shape.pose) {
    // Asleep, it lets those that touch it sleep too.
    native->forceActivationState(ISLAND_SLEEPING);
    native->setLinearVelocity(btVector3(0, 0, 0));
    native->setAngularVelocity(btVector3(0, 0, 0));
    return;
  }
  const bool isPlacedAnew = Distance(pose.position, part.shape.pose.position) > kLongestWayInStep;
  part.shape.pose = pose;
  native->setWorldTransform(Placement());
  native->forceActivationState(DISABLE_DEACTIVATION);
  if (isPlacedAnew) {
    WakeNeighbours();
    native->setInterpolationWorldTransform(Placement());  // its speed is read from the difference of the two
  }
}

btTransform FixedBody::Placement() const {
  const Pose& pose = part.shape.pose;
  // The pose lies at the mesh's centre, but the tree's points count from the mesh's own origin.
  // With centre (1, 0, 0), scale 2 and an unrotated pose at (10, 0, 0), the body goes to (8, 0,
  // 0).
  const Vec3 center = mesh ? mesh->Center() * part.shape.meshScale : Vec3::Zero;
  return ToBullet(Pose{pose.position - pose.rotation * center, pose.rotation});
}
