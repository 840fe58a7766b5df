#include "engine/physics/JointLink.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/physics/BulletMath.h"
#include "engine/scene/SceneObject.h"

namespace {

constexpr int kFirstTurningAxis = 3;  // the library counts three sliding axes first

// A relaxed joint is bent a little: by this share of the way from rest to the middle of its range.
constexpr float kRelaxedShare = 0.15f;
constexpr float kRelaxingSpeed = 3;  // radians a second

// A limb first pulls towards its relaxed pose, then hangs slack, and at last stiffens where it lies. A pull that went
// on would make the body crawl.
constexpr float kPullingSeconds = 1.5f;
constexpr float kSlackUntil = 2.2f;
constexpr float kStiffFrom = 3;
constexpr float kSlackShareOfTone = 0.02f;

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
    constraint.enableMotor(index, joint.tone > 0);
    constraint.setServoTarget(index, -Radians(joint.lowLimits[axis] + joint.highLimits[axis]) / 2 * kRelaxedShare);
  }
  age = joint.stretches ? -joint.slackSeconds : kPullingSeconds;
  world.addConstraint(&constraint, /*disableCollisionsBetweenLinkedBodies=*/true);
  joint.isLinked = true;
}

JointLink::~JointLink() {
  world.removeConstraint(&constraint);
  joint.isLinked = false;
}

void JointLink::BeforeStep() {
  if (age > kStiffFrom) return;
  age += Clock::kStepLength;
  const bool isPulling = age >= 0 && age < kPullingSeconds;
  const float share = isPulling ? 1 : Lerp(kSlackShareOfTone, 1, InverseLerp(kSlackUntil, kStiffFrom, age));
  for (int index = kFirstTurningAxis; index < kFirstTurningAxis + 3; ++index) {
    // Without a target, a motor that wants no movement is friction.
    constraint.setServo(index, isPulling);
    constraint.setTargetVelocity(index, isPulling ? kRelaxingSpeed : 0);
    constraint.setMaxMotorForce(index, joint.tone * share);
  }
}
