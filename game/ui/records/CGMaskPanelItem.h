#pragma once

#include <string>

#include "game/ui/records/ActionItemBase.h"
#include "game/ui/records/CGPanelType.h"

// The argument of CGMaskPanel.
struct CGMaskPanelItem : ActionItemBase {
  CGPanelType panelType = CGPanelType::None;
  int CGid = 0;         // of a film that may be skipped
  std::string caption;  // a text's id
};
