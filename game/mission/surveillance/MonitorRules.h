#pragma once

#include <vector>

#include "engine/base/EnumWords.h"
#include "engine/scene/SceneObject.h"

NAMED_ENUM(MonitorPassType,
           标记目标 = 1,  // a camera has locked every target
           骇入目标);     // every target, a prop, has gone off or been hacked
ENUM_WORDS(MonitorPassType, {标记目标, "mark"}, {骇入目标, "hack"});

// The task of the surveillance cameras, or of a drone's, is done when all of these are complete.
struct MonitorPassElement {
  MonitorPassType type = MonitorPassType::标记目标;
  std::vector<Ref<SceneObject>> Targets;

  DESCRIBE(MonitorPassElement, (), type, Targets)
};
