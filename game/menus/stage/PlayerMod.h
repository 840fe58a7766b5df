#pragma once

#include <string>

#include "engine/scene/Component.h"

// The equipped weapon, with its parts, in the hand of a lead. It sits on an object of its own in that hand, and follows
// the player's choice while that is active.
class PlayerMod : public Component {
 public:
  // A weapon with its parts and its grip at the holder's origin; null when it has no model.
  static SceneObject* MakeCarried(const std::string& weaponId, SceneObject& holder);

  void OnCreate() override;
  void OnEnable() override { Rebuild(); }

 private:
  void Rebuild();

  Ref<SceneObject> weapon;
};
