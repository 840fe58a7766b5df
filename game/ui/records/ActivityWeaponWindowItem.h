#pragma once

#include <memory>

#include "game/core/MissionType.h"
#include "game/ui/records/ActionItemBase.h"

struct WeaponTrial;

// Argument of the window that lends a weapon for one mission.
struct ActivityWeaponWindowItem : ActionItemBase {
  MissionType missionType = MissionType::Main;
  std::shared_ptr<WeaponTrial> weaponTrial;
  bool isFree = false;
  bool isReplenish = false;  // the agent run holds this trial already and has used it up
};
