#pragma once

#include "game/ui/records/ActionItemBase.h"

// Argument of ConfirmWindow.
struct confirmBase : ActionItemBase {
  int languageindex = 0;  // in the list of languages that the settings offer
};
