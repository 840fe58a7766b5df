#pragma once

#include "engine/scene/SceneObject.h"

// The player's body in a cut-scene: it wears what he wears.
class PlayerCG : public Component {
 public:
  Ref<SceneObject> bonesParentEditor;  // a stand-in for whoever stages the scene; never seen in the game

  void OnCreate() override;
  void OnStart() override;

  DESCRIBE(PlayerCG, (Component), bonesParentEditor)
};
