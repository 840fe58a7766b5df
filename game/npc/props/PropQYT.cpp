#include "game/npc/props/PropQYT.h"

#include "game/core/EngineNotifications.h"

void PropQYT::Trigger() {
  EngineNotifications::RaiseExtraPropTrigger(ExtraPropType::汽油桶);
  PropBomb::Trigger();
}
