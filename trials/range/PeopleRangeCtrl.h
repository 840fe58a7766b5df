#pragma once

#include "game/npc/NpcController.h"
#include "trials/range/RangeCtrl.h"

// The range with people on it, for trying how they take fright, shoot back and fall. The bullet that kills the wanted
// one is shown in slow motion; after that, or the player's death, all begins again.
class PeopleRangeCtrl : public RangeCtrl {
 public:
  Ref<NpcController> wanted;

  void OnCreate() override;
  bool CheckKillTarget(const NpcController* npc) const override;
  bool CheckTarget(const NpcController* npc) const override { return CheckKillTarget(npc); }

 protected:
  void MissionStateChangedCallback(MissionState oldState, MissionState curState) override;
  void BehaviorAbleDieCallback(IBehaviorAble* actor, HitType hitType) override;
  void MissionFailCallback(MissionFailType type) override;

 private:
  DESCRIBE(PeopleRangeCtrl, (RangeCtrl), wanted)
};
