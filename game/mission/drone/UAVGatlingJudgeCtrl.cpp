#include "game/mission/drone/UAVGatlingJudgeCtrl.h"

#include <algorithm>
#include <utility>

#include "game/core/notifications/BehaviorAbleDie.h"
#include "game/mission/MissionCtrl.h"
#include "game/mission/TargetTests.h"
#include "game/mission/drone/UavMgr.h"

void UAVGatlingJudgeCtrl::Init(MissionCtrl& controller, std::vector<PassElement> elements) {
  missionCtrl = &controller;
  passElementsTarget = std::move(elements);
  IsPass = false;
}

void UAVGatlingJudgeCtrl::OnStart() {
  EngineNotifications::BehaviorAbleDie.Add(this, &UAVGatlingJudgeCtrl::BehaviorAbleDieCallback);
}

void UAVGatlingJudgeCtrl::BehaviorAbleDieCallback() {
  if (IsPass || passElementsTarget.empty()) return;
  IsPass = std::ranges::all_of(passElementsTarget, [this](const PassElement& rule) {
    return TargetTests::AllOf<IBehaviorAble>(rule.Targets, TargetTests::IsIn(missionCtrl->DieBehaviorAbleList));
  });
  if (IsPass) UavMgr::RaisePass();
}

int UAVGatlingJudgeCtrl::TargetsLeft() const {
  const auto isLeft = [isDead = TargetTests::IsIn(missionCtrl->DieBehaviorAbleList)](const Ref<SceneObject>& target) {
    const auto* const actor = target ? target->Find<IBehaviorAble>() : nullptr;
    return actor && !isDead(*actor);
  };
  int left = 0;
  for (const PassElement& rule : passElementsTarget) {
    left += static_cast<int>(std::ranges::count_if(rule.Targets, isLeft));
  }
  return left;
}
