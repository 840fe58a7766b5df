#pragma once

#include "game/ui/records/ActionItemBase.h"

struct MissionEntity;

enum class UpgradeAtOnce { No, Yes };

// Argument of the upgrade windows: the mission for which the equipped weapon is to be made ready.
struct ShengjiPanelItem : ActionItemBase {
  const MissionEntity* entity = nullptr;
  bool isBoss = false;
  UpgradeAtOnce atOnce = UpgradeAtOnce::No;  // buys all that it needs without waiting for a tap, and starts the mission
};
