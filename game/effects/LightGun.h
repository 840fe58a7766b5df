#pragma once

#include "game/effects/LightBase.h"

// Lights the gun in the player's hands, and nothing else.
class LightGun : public LightBase {
 public:
  Ref<Light> lightPoint;  // a highlight that the lowest picture quality does without

  void OnCreate() override;

  DESCRIBE(LightGun, (LightBase), lightPoint)
};
