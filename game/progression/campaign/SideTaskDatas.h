#pragma once

#include <string>
#include <vector>

#include "engine/base/Describe.h"

struct SideTaskData {
  std::string taskid;
  bool pass = false;
  bool showani = false;  // the animation of its unlocking has been shown

  DESCRIBE(SideTaskData, (), taskid, pass, showani)
};

// The saved record of `SideTaskManager`.
struct SideTaskDatas {
  std::vector<SideTaskData> taskdatalist;

  DESCRIBE(SideTaskDatas, (), taskdatalist)
};
