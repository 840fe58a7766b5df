#pragma once

#include <string>
#include <vector>

#include "engine/base/Color.h"
#include "engine/scene/Component.h"
#include "game/progression/armour/EquipTypes.h"

class Animator;

// The shooter's arms, as the mode dresses them. They hang at the gun's root and play the gun's own clips.
class PlayerArm : public Component {
 public:
  // What a suit of armour looks like to whoever wears it.
  struct Look {
    std::string suit;
    Color sleeves, gloves;

    DESCRIBE(Look, (), suit, sleeves, gloves)
  };

  Ref<Animator> animator;
  std::vector<Look> looks;

  void OnCreate() override;
  // From now on they have the gun's states and clips. Parameters are still set on both animators.
  void InitAnimator(const Animator& gunAnimator);

 private:
  const Look* LookOf(EquimentType piece) const;

  DESCRIBE(PlayerArm, (Component), animator, looks)
};
