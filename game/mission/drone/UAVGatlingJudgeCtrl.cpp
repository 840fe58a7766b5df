#include "game/mission/drone/UAVGatlingJudgeCtrl.h"

#include <algorithm>
#include <utility>

#include "game/core/EngineNotifications.h"
#include "game/mission/MissionCtrl.h"
#include "game/mission/drone/UavMgr.h"
#include "game/npc/IBehaviorAble.h"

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
  IsPass = std::ranges::all_of(passElementsTarget, [this](const PassElement& one) { return IsComplete(one); });
  if (IsPass) UavMgr::RaisePass();
}

bool UAVGatlingJudgeCtrl::IsComplete(const PassElement& element) const {
  const std::vector<Ref<IBehaviorAble>>& dead = missionCtrl->DieBehaviorAbleList;
  const auto lives = [&](const Ref<SceneObject>& target) {
    const IBehaviorAble* const actor = target ? target->Find<IBehaviorAble>() : nullptr;
    return actor && std::find(dead.begin(), dead.end(), actor) == dead.end();
  };
  return !element.Targets.empty() && std::ranges::none_of(element.Targets, lives);
}
