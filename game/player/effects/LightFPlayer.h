#pragma once

#include "game/player/effects/LightBase.h"

// The light on the player's arms and tablet.
class LightFPlayer : public LightBase {
 public:
  void OnCreate() override { TakeSceneParams(LightMgr::LightType::FPlayer); }
};
