#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game/progression/TaskType.h"

// A line of the pass's task list: one of today's tasks, or the tier at which one of the week's stands.
struct PassTask {
  enum class State { Open, Due, Collected };

  TaskType type{};
  std::string desc;  // a text id; the target takes the place of {0}
  std::string iconUrl;
  int times = 0;
  int target = 0;
  int point = 0;
  bool collectd = false;
  size_t slot = 0;             // in its manager's record
  std::optional<size_t> tier;  // of a weekly task

  // The day's, then the week's. Of each, those that are due come first and those that are collected last.
  static std::vector<PassTask> List();

  State GetState() const;
  // Adds its points to the pass, if its manager still finds it due.
  void Collect() const;
};
