#include "game/progression/CardEntity.h"

#include "game/core/EngineNotifications.h"

void CardEntity::SetUsedTimes(int times) {
  usedTimes = times;
  EngineNotifications::RaiseBuffRefresh();
}
