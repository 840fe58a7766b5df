#pragma once

#include <string>

#include "game/ui/records/ActionItemBase.h"

// What `AnnoWindow` is opened with.
struct AnnoWindowItem : ActionItemBase {
  std::string rewardCode;  // not granted yet; the window empties it when it grants
};
