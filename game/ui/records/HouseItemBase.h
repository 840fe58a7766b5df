#pragma once

#include "game/ui/PanelName.h"
#include "game/ui/records/ActionItemBase.h"

// What `HousePanel` is opened with.
struct HouseItemBase : ActionItemBase {
  PanelName infoPanel = PanelName::MapPanel;  // where its back button leads
};
