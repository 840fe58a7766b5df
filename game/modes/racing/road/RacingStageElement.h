#pragma once

#include <vector>

#include "engine/base/Describe.h"
#include "engine/base/Enum.h"
#include "engine/base/Ref.h"
#include "game/modes/racing/road/RacingStageCtrl.h"

NAMED_ENUM(RacingStageLevel, Level_1, Level_2, Level_3);

// A band of stages that are about equally hard.
struct RacingStageElement {
  int index = 1;                                            // the number of its first stage, from 1
  RacingStageLevel stageLevel = RacingStageLevel::Level_1;  // for the reader only
  std::vector<Ref<RacingStageCtrl>> stageList;              // templates

  DESCRIBE(RacingStageElement, (), index, stageLevel, stageList)
};
