#include "engine/physics/JointLink.h"

#include <algorithm>

#include "engine/physics/BulletMath.h"
#include "engine/scene/SceneObject.h"

namespace {

constexpr int kFirstTurningAxis = 3;  // the library counts three sliding axes first

constexpr float kFastestTurn = 3;  // radians a second, by itself

btTransform FrameIn(const FreeBody& body, const CharacterJoint& joint, Quat rotation) {
  const Pose frame{joint.Object().ToWorld(joint.anchor), rotation};
  return body.Native().getWorldTransform().inverseTimes(ToBullet(frame));
}

}  // namespace

// In any other order of the axes than ZXY, a knee that bends beyond a quarter turn sticks and shakes.
JointLink::JointLink(btDynamicsWorld& world, CharacterJoint& joint, const FreeBody& trunk, const FreeBody& limb)
    : joint(joint),
      world(world),
      trunk(trunk),
      limb(limb),
      constraint(trunk.Native(), limb.Native(),
                 FrameIn(trunk, joint, joint.connectedBody->Object().Rotation() * joint.RestRotation()),
                 FrameIn(limb, joint, joint.Object().Rotation()), RO_ZXY) {
  constraint.setLinearLowerLimit(btVector3(0, 0, 0));
  constraint.setLinearUpperLimit(btVector3(0, 0, 0));
  for (int axis = 0; axis < 3; ++axis) {
    // The library counts angles the other way round. A pose beyond the limits widens them.
    const float now = constraint.getAngle(axis);
    const int index = kFirstTurningAxis + axis;
    constraint.setLimit(index, std::min(now, -Radians(joint.highLimits[axis])),
                        std::max(now, -Radians(joint.lowLimits[axis])));
    constraint.enableMotor(index, true);
  }
  world.addConstraint(&constraint, /*disableCollisionsBetweenLinkedBodies=*/true);
  joint.isLinked = true;
}

JointLink::~JointLink() {
  world.removeConstraint(&constraint);
  joint.isLinked = false;
}

void JointLink::BeforeStep() {
  const btVector3 spin = limb.Native().getAngularVelocity() - trunk.Native().getAngularVelocity();
  constraint.calculateTransforms();
  for (int axis = 0; axis < 3; ++axis) {
    const int index = kFirstTurningAxis + axis;
    constraint.setServo(index, joint.goal.has_value());
    constraint.setTargetVelocity(index, joint.goal ? kFastestTurn : 0);
    if (joint.goal) constraint.setServoTarget(index, -Radians((*joint.goal)[axis]));
    // A motor that wants no movement never does more than end it.
    const float resistance = joint.goal ? 0 : joint.damping * std::abs(spin.dot(constraint.getAxis(axis)));
    constraint.setMaxMotorForce(index, joint.tone + resistance);
  }
}
