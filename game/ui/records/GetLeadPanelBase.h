#pragma once

#include <functional>
#include <string>

#include "game/ui/records/ActionItemBase.h"

// The argument of the popup that presents a new lead.
struct GetLeadPanelBase : ActionItemBase {
  std::string id;
  std::function<void()> closeAction;  // may be empty
};
