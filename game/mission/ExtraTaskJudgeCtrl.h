#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "game/mission/ExtraTaskInfo.h"

class MainController;

// Follows a mission's optional tasks, and raises `MissionExtraTask` whenever one may have come further.
class ExtraTaskJudgeCtrl : public Component {
 public:
  std::vector<ExtraTaskState> TaskPassList;  // one for each of the controller's `ExtraInfos`

  void Init(MainController& controller);
  void OnStart() override;
  // A win settles the tasks that are still open. A loss leaves them open.
  void EndExtraTask();

 private:
  void RefreshTask(HitType hitType);
  void RefreshPropTrigger(ExtraPropType type);
  void RefreshNpcHitPos(HitPos hitPos);
  void RefreshNpcPanic(NpcController* npc);
  void RefreshBullet();

  // `judge` gives the state that each open task has now.
  template <class Judge>
  void JudgeOpenTasks(Judge judge);

  Ref<MainController> missionCtrl;
};
