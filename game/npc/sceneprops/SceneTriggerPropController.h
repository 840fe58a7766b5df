#pragma once

#include "game/npc/sceneprops/PropLinks.h"
#include "game/npc/sceneprops/ScenePropController.h"

// A thing that breaks and hurts nobody. Bottle and hydrant make a panic; a roadblock answers `linkProp`; a wire mesh
// opens at its own event `setOff:1`, and shuts at `setOff:2`.
class SceneTriggerPropController : public ScenePropController {
 public:
  // None, bottle, bin, roadblock, hydrant, lamp, wire mesh: the rows from 400 on.
  enum class Type { 无, 酒瓶, 垃圾桶, 路障, 消防栓, 路灯, 铁网 };

 protected:
  void Init() override;
  void DoLogic() override;
  void ShowTips() override;

 private:
  bool IsLoud() const { return type == Type::酒瓶 || type == Type::消防栓; }
  void HandleNotifEvent(const MissionEvent& event);

  Type type = Type::无;
  PropLinks triggerRelateList;
};
