#pragma once

#include "game/ui/PanelName.h"
#include "game/ui/records/ActionItemBase.h"

// For a window that several lead to: where its back button leads.
struct WayIn : ActionItemBase {
  explicit WayIn(PanelName::Id from) : from(from) {}

  PanelName::Id from;
};
