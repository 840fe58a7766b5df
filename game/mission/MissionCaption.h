#pragma once

#include <string>
#include <vector>

#include "game/mission/ExtraTaskInfo.h"

// What the windows around a mission say about it, in the player's language. What a mode lacks is empty.
struct MissionCaption {
  struct ExtraTask {
    std::string text;
    ExtraTaskState state = ExtraTaskState::进行中;
  };

  std::string name;
  std::string description;
  std::string place;        // its district
  std::string stageNumber;  // "2-7"; only on the main line
  std::string goal;
  std::vector<ExtraTask> extraTasks;
  std::string record;  // for the result: how the last target fell, or what a race has brought
  float wayDone = 0;   // of a race, 0 to 1

  // Of the mission that is being played; all empty without one.
  static MissionCaption Current();
};
