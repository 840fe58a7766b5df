#pragma once

#include <string>

#include "engine/scene/Component.h"

struct EffectEntity;

// Plays one effect of the table for as long as the mission lasts: a fire, a plume of smoke.
class MissionEffectCtrl : public Component {
 public:
  std::string effectEntityId = "101";
  Ref<SceneObject> effectContainer;  // none: this object
  Ref<SceneObject> parentContainer;  // if set, this object moves under it

  void OnStart() override;

 private:
  void Spawn(const EffectEntity& row);

  DESCRIBE(MissionEffectCtrl, (Component), effectEntityId, effectContainer, parentContainer)
};
