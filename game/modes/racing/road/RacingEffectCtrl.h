#pragma once

#include "engine/scene/SceneObject.h"

class RacingObstacleCtrl;

// Something on a stage that is only there to be seen, like a fire.
class RacingEffectCtrl : public Component {
 public:
  bool apply = true;                       // else it never shows
  Ref<RacingObstacleCtrl> parentObstacle;  // with which it moves; absent for one that stands alone

  void OnCreate() override;
  void OnStep() override;

  void Recycle();

  DESCRIBE(RacingEffectCtrl, (Component), apply, parentObstacle)
};
