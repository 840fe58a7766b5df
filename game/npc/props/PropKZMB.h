#pragma once

#include "game/npc/props/PropBomb.h"

// A control panel: it blows out, stays and smokes, and may show an effect elsewhere, at what it controls.
class PropKZMB : public PropBomb {
 public:
  std::string effectID;
  Ref<SceneObject> effectContainer;
  float effectDuration = 1;

  void Trigger() override;

 protected:
  Blast GetBlast() const override {
    return {.effectId = "111", .effectScale = 0.2f, .effectSeconds = 2, .destroysModel = false};
  }

  DESCRIBE(PropKZMB, (PropBomb), effectID, effectContainer, effectDuration)
};
