/*
 * Holds what is saved of the cars: ownership and level per car id, and which one is selected, if
 * one is.
 */
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/Describe.h"

struct RacingCarData {
  std::string id;
  bool unlock = false;
  int level = 0;

  DESCRIBE(RacingCarData, (), id, unlock, level)
};

// The saved record of `RacingCarMgr`.
struct RacingCarDatas {
  std::optional<std::string> curId;  // the selected car
  std::vector<RacingCarData> lstRacingCarData;

  DESCRIBE(RacingCarDatas, (), curId, lstRacingCarData)
};
