#pragma once

#include "engine/base/Enum.h"
#include "engine/scene/SceneObject.h"

class NpcController;
class SceneRangePropController;

NAMED_ENUM(HazardType, None, Bomb, Electric, Gas);

// The danger that a broken drum or box lets loose. A bomb strikes once; current and gas kill whoever comes near, for
// the rest of the mission.
class RangePropStorageController : public Component {
 public:
  using Type = HazardType;

  void Init(SceneRangePropController& prop, Type hazard);
  void OnFrame() override;

 private:
  void Hurt(NpcController& npc) const;

  Ref<SceneRangePropController> propCtrl;
  Type type = Type::None;
  float timer = 0;
};
