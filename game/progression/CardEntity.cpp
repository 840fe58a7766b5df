/*
 * Stores the count before notifying, so that listeners read the new value.
 */
#include "game/progression/CardEntity.h"

#include "game/core/notifications/BuffShowRefresh.h"

void CardEntity::SetUsedTimes(int times) {
  usedTimes = times;
  EngineNotifications::RaiseBuffRefresh();
}
