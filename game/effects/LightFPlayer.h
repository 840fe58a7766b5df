#pragma once

#include "game/effects/LightBase.h"

// The light on the player's arms and tablet.
class LightFPlayer : public LightBase {
 public:
  void OnCreate() override { TakeSceneParams(LightMgr::LightType::FPlayer); }
};
