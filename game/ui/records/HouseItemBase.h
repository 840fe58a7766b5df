#pragma once

#include "game/ui/PanelName.h"
#include "game/ui/panels/MapPanel.h"
#include "game/ui/records/ActionItemBase.h"

// What `HousePanel` is opened with.
struct HouseItemBase : ActionItemBase {
  PanelName::Id infoPanel = PanelName::MapPanel;  // where its back button leads
};
