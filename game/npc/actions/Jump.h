#pragma once

#include "game/npc/actions/ActionBase.h"

// Carries the actor along a curve. A jump that is exited in the air still lands.
class Jump : public ActionBase {
 public:
  struct JumpAction : ActionEntry {
    Ref<SceneObject> middlePoint;  // pulls the curve, which rises half as high
    Ref<SceneObject> endPoint;
    float jumpTime = 1;
    std::string jumpAnimId = "1002";
    float endWaitTime = 0;  // seconds in `endAnimId` after the landing, if there is one
    std::string endAnimId;

    bool landed = false;
    float timer = 0;

    DESCRIBE(JumpAction, (ActionEntry), middlePoint, endPoint, jumpTime, jumpAnimId, endWaitTime, endAnimId)
  };

  Jump() : ActionBase("Jump") {}

  std::vector<JumpAction> jumpActions;

  bool BlocksPanic() const override { return true; }

 private:
  std::vector<ActionEntry*> Entries() override { return AllOf(jumpActions); }
  bool IsUnderWay() const override;
  bool Prepare() override;
  void BeginWork() override;
  void LogicWork() override;

  void Land(JumpAction& entry);
  void Finish(JumpAction& entry);
  JumpAction& Entry() const { return static_cast<JumpAction&>(*current); }

  DESCRIBE(Jump, (Component), jumpActions)
};
