#pragma once

#include <string>
#include <vector>

#include "engine/base/Describe.h"

struct MissionData {
  std::string missionId;
  bool pass = false;
  bool show = false;  // the notice of its pass has been shown

  DESCRIBE(MissionData, (), missionId, pass, show)
};

// The saved record of `MissionsManager`.
struct MissionDatas {
  std::vector<MissionData> lstMissionData;

  DESCRIBE(MissionDatas, (), lstMissionData)
};
