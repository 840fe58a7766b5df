#pragma once

#include "game/npc/sceneprops/RangePropStorageController.h"
#include "game/npc/sceneprops/ScenePropController.h"

// An oil drum, an electric box or a drum of cleaning fluid: when it breaks, it lets a hazard loose round itself.
class SceneRangePropController : public ScenePropController {
 public:
  float damageRadius = 5;
  bool damageRadiusInvisible = false;   // the locator shows no ring
  Vec3 damageRadiusOffset{0, 0.1f, 0};  // of the ring, which lies flat

 protected:
  void Init() override;
  void DoLogic() override;
  void ShowTips() override;

 private:
  HazardType storageType = HazardType::None;

  DESCRIBE(SceneRangePropController, (ScenePropController), damageRadius, damageRadiusInvisible, damageRadiusOffset)
};
