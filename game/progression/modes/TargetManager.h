#pragma once

#include <string>
#include <vector>

#include "engine/scene/TSingleton.h"

// Target practice.
class TargetManager : public TSingleton<TargetManager> {
 public:
  // The scenes of all ranges, each once.
  static std::vector<std::string> GetScenesName();
};
