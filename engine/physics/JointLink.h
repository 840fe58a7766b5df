#pragma once

#include <BulletDynamics/ConstraintSolver/btGeneric6DofSpring2Constraint.h>

#include "engine/physics/CharacterJoint.h"
#include "engine/physics/FreeBody.h"

// A `CharacterJoint` while both of its bodies are free. It must go before either of them.
class JointLink {
 public:
  JointLink(btDynamicsWorld& world, CharacterJoint& joint, const FreeBody& trunk, const FreeBody& limb);
  ~JointLink();
  JointLink(const JointLink&) = delete;
  JointLink& operator=(const JointLink&) = delete;

  bool Holds(const FreeBody& body) const { return &body == &trunk || &body == &limb; }

  void BeforeStep();

  CharacterJoint& joint;

 private:
  btDynamicsWorld& world;
  const FreeBody& trunk;
  const FreeBody& limb;
  btGeneric6DofSpring2Constraint constraint;
};
