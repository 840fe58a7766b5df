#pragma once

#include <string>

#include "engine/base/Describe.h"

// Somebody whom one meets in matches: face, build and outfit.
struct Duellist {
  std::string model;
  float height = 1;   // times a man's
  std::string names;  // that are always his: "Old Tern,Jackdaw"

  DESCRIBE(Duellist, (), model, height, names)
};
