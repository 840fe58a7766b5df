/*
 * Decides when the gatling's task is done. At each death it tests the targets of all elements
 * against the mission's list of the dead, and at the first full match it calls the truce and
 * raises the pass. `TargetsLeft` reads the same two lists to tell who still lives.
 */
#include "game/mission/drone/UAVGatlingJudgeCtrl.h"

#include <algorithm>
#include <utility>

#include "game/combat/MissionCtrl.h"
#include "game/core/notifications/BehaviorAbleDie.h"
#include "game/mission/TargetTests.h"
#include "game/npc/NpcMissileCtrl.h"
#include "game/player/pad/UavMgr.h"

void UAVGatlingJudgeCtrl::Init(MissionCtrl& controller, std::vector<PassElement> elements) {
  missionCtrl = &controller;
  passElementsTarget = std::move(elements);
  IsPass = false;
}

void UAVGatlingJudgeCtrl::OnStart() {
  EngineNotifications::BehaviorAbleDie.Add(this, &UAVGatlingJudgeCtrl::BehaviorAbleDieCallback);
}

void UAVGatlingJudgeCtrl::BehaviorAbleDieCallback() {
  // Without elements `all_of` would be true, and the first death of anyone would pass the task.
  if (IsPass || passElementsTarget.empty()) return;
  IsPass = std::ranges::all_of(passElementsTarget, [this](const PassElement& rule) {
    return TargetTests::AllOf<IBehaviorAble>(rule.Targets, TargetTests::IsIn(missionCtrl->DieBehaviorAbleList));
  });
  if (!IsPass) return;
  NpcMissileCtrl::Truce();
  UavMgr::RaisePass();
}

std::vector<const SceneObject*> UAVGatlingJudgeCtrl::TargetsLeft() const {
  const auto isDead = TargetTests::IsIn(missionCtrl->DieBehaviorAbleList);
  std::vector<const SceneObject*> left;
  for (const PassElement& rule : passElementsTarget) {
    for (const Ref<SceneObject>& target : rule.Targets) {
      // Empty references and objects without an actor are left out. A target listed in two
      // elements is returned twice.
      const auto* const actor = target ? target->Find<IBehaviorAble>() : nullptr;
      if (actor && !isDead(*actor)) left.push_back(target.Get());
    }
  }
  return left;
}
