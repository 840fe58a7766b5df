/*
 * Keeps the joint in the simulation while it is enabled, and notes how the two bodies stand to
 * each other when they are connected.
 */
#include "engine/physics/CharacterJoint.h"

#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/SceneObject.h"

void CharacterJoint::OnCreate() {
  if (connectedBody) Connect(*connectedBody);
}

void CharacterJoint::Connect(Rigidbody& body) {
  connectedBody = &body;
  // About a shared axis, 50 degrees here and 30 on the connected body give 20.
  restRotation = Inverse(body.Object().Rotation()) * Object().Rotation();
}

void CharacterJoint::OnEnable() { Physics().simulation.Add(*this); }

void CharacterJoint::OnDisable() { Physics().simulation.Remove(*this); }
