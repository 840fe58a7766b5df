#pragma once

#include <string>
#include <string_view>

#include "engine/scene/TSingleton.h"

// The cut-scenes.
class CGMgr : public TSingleton<CGMgr> {
 public:
  // The scene that a cut-scene needs besides the mission's; empty when it needs none or is unknown.
  static std::string GetSceneAdditive(std::string_view id);
  // The cut-scene that shows this lead role arriving in this scene; empty when there is none.
  static std::string GetRoleCGId(std::string_view roleId, std::string_view scene);
};
