#pragma once

#include "engine/scene/Component.h"

// The equipped weapon, with its parts, in the hand of a lead. It sits on an object of its own in that hand, and follows
// the player's choice while that is active.
class PlayerMod : public Component {
 public:
  void OnCreate() override;
  void OnEnable() override { Rebuild(); }

 private:
  void Rebuild();

  Ref<SceneObject> weapon;
};
