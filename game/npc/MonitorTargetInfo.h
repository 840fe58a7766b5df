#pragma once

#include <optional>
#include <string>

#include "engine/base/Color.h"
#include "engine/base/Describe.h"
#include "game/data/NpcWeaponUrlType.h"
#include "game/data/RoleData.h"

// How a person or a prop appears to the surveillance cameras.
struct MonitorTargetInfo {
  std::string id;  // of the Role table; without one, the cameras can't lock the object
  Color outlineColor = Color::White;
  bool outlineLasting = false;  // the outline stays when the camera moves on
  float lockDuration = 0;       // seconds that a camera must rest on the object
  NpcWeaponUrlType type{};
  std::optional<RoleData> data;  // drawn by the first `GetMonitorInfo`

  DESCRIBE(MonitorTargetInfo, (), id, outlineColor, outlineLasting, lockDuration, type)
};
