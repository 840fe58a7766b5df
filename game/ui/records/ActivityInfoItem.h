#pragma once

#include "game/ui/records/ActionItemBase.h"

struct ActivityEntity;

// Argument of the window that explains a special mode.
struct ActivityInfoItem : ActionItemBase {
  const ActivityEntity* activityEntity = nullptr;
};
