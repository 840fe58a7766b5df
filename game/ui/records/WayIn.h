#pragma once

#include "game/ui/PanelId.h"
#include "game/ui/records/ActionItemBase.h"

// For a window that several lead to: where its back button leads.
struct WayIn : ActionItemBase {
  explicit WayIn(PanelId from) : from(from) {}

  PanelId from;
};
