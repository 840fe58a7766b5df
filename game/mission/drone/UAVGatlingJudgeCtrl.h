#pragma once

#include <vector>

#include "game/mission/drone/GatlingPassElement.h"

class MissionCtrl;

// Raises `UavMgr::Pass`, once, at the death that completes the gatling's task.
class UAVGatlingJudgeCtrl : public Component {
 public:
  using PassElement = GatlingPassElement;

  bool IsPass = false;

  void Init(MissionCtrl& controller, std::vector<PassElement> elements);
  void OnStart() override;
  // Who is to be killed yet.
  std::vector<const SceneObject*> TargetsLeft() const;

 private:
  void BehaviorAbleDieCallback();

  Ref<MissionCtrl> missionCtrl;
  std::vector<PassElement> passElementsTarget;
};
