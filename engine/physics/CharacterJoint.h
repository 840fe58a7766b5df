#pragma once

#include <optional>

#include "engine/physics/Rigidbody.h"

// Ties the body on its object to another one like a limb to a trunk, while both are free. It takes hold wherever the
// animation left the two, so a ragdoll never jerks when it begins.
class CharacterJoint : public Component {
 public:
  Ref<Rigidbody> connectedBody;
  Vec3 anchor;  // in the object's own space

  // Degrees about the object's own axes, counted from how the two stood to each other when the joint was created.
  // x must stay within a quarter turn.
  Vec3 lowLimits{-45, -45, -45};
  Vec3 highLimits{45, 45, 45};

  // Newton metres with which it turns towards its goal, or without one resists turning.
  float tone = 0;
  std::optional<Vec3> goal;  // degrees, like the limits
  // Without a goal, further newton metres against each radian a second: it slows what turns, but holds nothing up.
  float damping = 0;

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

  // For a joint that is added by code: the two stand at rest now.
  void Connect(Rigidbody& body);

  // The object's rotation at rest, in the axes of the connected body's object.
  Quat RestRotation() const { return restRotation; }

 private:
  friend class JointLink;
  friend class Simulation;

  Quat restRotation;
  bool isLinked = false;

  DESCRIBE(CharacterJoint, (Component), connectedBody, anchor, lowLimits, highLimits, tone, damping)
};
