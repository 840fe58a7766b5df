#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/Describe.h"

struct PhotoData {
  std::string missionId;
  bool pass = false;

  DESCRIBE(PhotoData, (), missionId, pass)
};

// The saved record of `PhotoMgr`.
struct PhotoDatas {
  int passTimes = 0;
  bool tourist = false;
  bool tourist2 = false;
  int day = 0;
  std::optional<std::string> updateTime;  // "yyyy-MM-dd" of the last daily refresh
  std::vector<PhotoData> lstPhotoData;
  std::vector<std::string> everPassed;  // missions, on any day

  DESCRIBE(PhotoDatas, (), passTimes, tourist, tourist2, day, updateTime, lstPhotoData, everPassed)
};
