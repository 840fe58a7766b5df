#pragma once

#include <functional>
#include <memory>

#include "engine/base/Routine.h"

// How far a load that runs over several frames has come. The routine that loads writes it; whoever asked reads it.
struct LoadProgress {
  // Where a load that cannot measure itself stands until it is done.
  static constexpr float kUnderWay = 2.0f / 3;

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

// Runs the work, which may report to `progress`, and finishes that afterwards. An error in the work is logged under
// the owner's name and fails the load, so that nobody waits for it for ever.
Routine RunLoad(Routine work, std::shared_ptr<LoadProgress> progress, const char* owner);

// Moves a bar toward the load's progress, up to 100: each per cent in its turn, and as many in a frame as its time
// allows. Ends early when the load has failed. The screen is taken to be covered meanwhile: the scene is drawn only for
// the last steps, one a frame, where the cost of its first picture goes unseen.
Routine FollowLoad(LoadRequest request, std::function<void(int percent)> show);
