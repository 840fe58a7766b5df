#pragma once

#include "engine/scene/Component.h"

class Animator;

// The shooter's arms, as the mode dresses them. They hang at the gun's root and play the gun's own clips.
class PlayerArm : public Component {
 public:
  Ref<Animator> animator;

  void OnCreate() override;
  // From now on they have the gun's states and clips. Parameters are still set on both animators.
  void InitAnimator(const Animator& gunAnimator);

  DESCRIBE(PlayerArm, (Component), animator)
};
