#pragma once

#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/modes/racing/road/RacingObstacleCtrl.h"

// The finish of a track: a trigger across the road, on a layer that a jumping car touches too.
class RacingObstaclePass : public RacingObstacleCtrl {
 public:
  void OnCreate() override {
    RacingObstacleCtrl::OnCreate();
    GameObjectUtil::SetLayer(Object(), Layer_ObstaclePass);
  }

 protected:
  void TriggerEnterLogic(Collider& /*other*/) override {}

  DESCRIBE(RacingObstaclePass, (RacingObstacleCtrl))
};
