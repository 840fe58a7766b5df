#pragma once

#include "game/ui/records/ActionItemBase.h"

struct MissionEntity;

// Argument of the upgrade windows: the mission for which the equipped weapon is to be made ready.
struct ShengjiPanelItem : ActionItemBase {
  const MissionEntity* entity = nullptr;
  bool isBoss = false;
};
