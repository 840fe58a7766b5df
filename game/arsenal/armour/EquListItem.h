#pragma once

#include "game/progression/armour/EquipMentDatas.h"
#include "game/ui/records/ActionItemBase.h"

// The argument of `EquListPanel`: the slot with which it opens.
struct EquListItem : ActionItemBase {
  BeWearingType slot = BeWearingType::头部;
};
