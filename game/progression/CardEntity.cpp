#include "game/progression/CardEntity.h"

#include "game/core/ConstsHelper.h"
#include "game/core/notifications/BuffShowRefresh.h"

void CardEntity::SetUsedTimes(int times) {
  usedTimes = times;
  EngineNotifications::RaiseBuffRefresh();
}

bool WeaponTrial::IsUsedUp() const { return UsedTimes() >= ConstsHelper::AGENT_TRIAL_LEVEL_LIMIT; }
