#pragma once

#include "game/ui/records/ActionItemBase.h"

// The argument of LeaderADSWindow.
struct LeaderADSItem : ActionItemBase {
  explicit LeaderADSItem(int track) : track(track) {}

  int track;  // of `AdsRoleMgr`
};
