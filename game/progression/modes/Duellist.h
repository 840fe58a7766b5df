#pragma once

#include <string>

#include "engine/base/Describe.h"

// Somebody whom one meets in matches: face, build and outfit.
struct Duellist {
  std::string model;
  float height = 1;   // times a man's
  float pattern = 0;  // of his clothes, as `_SidePattern` of the shaders counts them
  std::string names;  // that are always his: "Old Tern,Jackdaw"

  DESCRIBE(Duellist, (), model, height, pattern, names)
};
