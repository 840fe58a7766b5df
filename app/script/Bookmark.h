#pragma once

#include <string>

#include "engine/base/Describe.h"
#include "engine/base/OrderedMap.h"

// Where a script stands, and all else that it takes across a `restart`.
struct Bookmark {
  int nextStep = 0;
  OrderedMap<std::string, int> rounds;              // that each running loop has begun, by its place
  OrderedMap<std::string, std::string> remembered;  // texts, by the names of their objects
  OrderedMap<std::string, std::string> standIn;     // the settings of the platform's stand-in that it has changed

  DESCRIBE(Bookmark, (), nextStep, rounds, remembered, standIn)
};
