#pragma once

#include "game/npc/actions/ActionBase.h"

// Lets the actor fall to a point. The component is its own single entry. Its events are taken as they are written: a
// trigger without a sender hears everybody.
class Drop : public ActionBase, public ActionEntry {
 public:
  Drop() : ActionBase("Drop") { triggerEvents.clear(); }

  Ref<SceneObject> endPoint;
  float dropTime = 1;
  std::string dropAnimId = "901";
  std::string endAnimId;  // with one, the landing kills a person

 private:
  std::vector<ActionEntry*> Entries() override { return {this}; }
  void Init(ActionEntry& entry) override;
  bool IsUnderWay() const override { return stage == ActionEntry::Stage::Work; }
  bool Prepare() override;
  void BeginWork() override;
  void LogicWork() override;
  void Land();

  DESCRIBE(Drop, (Component, ActionEntry), endPoint, dropTime, dropAnimId, endAnimId)
};
