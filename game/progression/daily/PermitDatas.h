#pragma once

#include <string>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/Describe.h"

// Which rewards of one tier of the game pass have been claimed.
struct PermitData {
  std::string id;
  bool normalGet = false;
  bool specialGet = false;
  bool specialGet_two = false;

  DESCRIBE(PermitData, (), id, normalGet, specialGet, specialGet_two)
};

// The saved record of `PermitManager`.
struct PermitDatas {
  bool unlock = false;  // the special track is open this season
  int point = 0;
  DateTime endTime;
  std::vector<PermitData> permitDataList;

  DESCRIBE(PermitDatas, (), unlock, point, endTime, permitDataList)
};
