#pragma once

#include "engine/base/Enum.h"
#include "game/npc/sceneprops/ScenePropController.h"

NAMED_ENUM(SwitchStatus, OFF, ON);

// A shot flips it, once. A radio makes a panic either way.
class SceneSwitchPropController : public ScenePropController {
 public:
  using Status = SwitchStatus;

  Status curStatus = Status::OFF;

 protected:
  void Init() override { ShowStatus(); }
  void DoLogic() override;
  void ShowTips() override;

 private:
  bool IsRadio() const;
  void ShowStatus();

  DESCRIBE(SceneSwitchPropController, (ScenePropController), curStatus)
};
