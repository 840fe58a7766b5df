#pragma once

#include <memory>

// How far a load that runs over several frames has come. The routine that loads writes it; whoever asked reads it.
struct LoadProgress {
  float Progress = 0;  // 0 to 1
  bool IsDone = false;
  bool HasFailed = false;  // it is done, and what was asked for is not there

  void Finish() {
    Progress = 1;
    IsDone = true;
  }
  void Fail() {
    HasFailed = true;
    IsDone = true;
  }
};

using LoadRequest = std::shared_ptr<const LoadProgress>;
