/*
 * Holds what is saved of racing: a pass per track id, and the best distance and score, both
 * starting at 0.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/base/Describe.h"

struct RacingData {
  std::string missionId;
  bool pass = false;

  DESCRIBE(RacingData, (), missionId, pass)
};

// The saved record of `RacingMgr`.
struct RacingDatas {
  int bestDis = 0;
  int bestScore = 0;
  std::vector<RacingData> lstRacingData;

  DESCRIBE(RacingDatas, (), bestDis, bestScore, lstRacingData)
};
