#pragma once

#include <functional>

#include "game/ui/records/ActionItemBase.h"

// The argument of CGPanel.
struct CGPanelItem : ActionItemBase {
  bool autoClose = false;
  std::function<void()> showStart;
  std::function<void()> showComplete;  // the screen is covered
  std::function<void()> hideStart;
  std::function<void()> hideComplete;
};
