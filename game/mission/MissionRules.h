#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "engine/base/EnumWords.h"
#include "engine/scene/SceneObject.h"
#include "game/combat/MissionFailType.h"

// What must be done to win.
NAMED_ENUM(MissionPassType,
           击杀目标 = 1,  // every target is dead
           目标抵达终点,  // every target has reached its end point
           道具触发);     // every target, a prop, has gone off
ENUM_WORDS(MissionPassType, {击杀目标, "kill"}, {目标抵达终点, "arrival"}, {道具触发, "setOff"});

// A mission is won when all of its pass elements are complete.
struct PassElement {
  MissionPassType type = MissionPassType::击杀目标;
  std::vector<Ref<SceneObject>> Targets;

  DESCRIBE(PassElement, (), type, Targets)
};

// A mission is lost by any one of its fail elements.
struct FailElement {
  MissionFailType type = MissionFailType::None;
  std::vector<Ref<SceneObject>> Targets;  // for the kinds that are about certain people
  std::string reason;                     // what the player is told, as a text's id; empty for the kind's own sentence

  DESCRIBE(FailElement, (), type, Targets, reason)
};

inline bool Lists(const std::vector<Ref<SceneObject>>& targets, const SceneObject& object) {
  return std::find(targets.begin(), targets.end(), &object) != targets.end();
}
