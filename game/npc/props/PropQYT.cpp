/*
 * Raises the 汽油桶 notice first, then runs PropBomb's own trigger.
 */
#include "game/npc/props/PropQYT.h"

#include "game/core/notifications/ExtraPropTrigger.h"

void PropQYT::Trigger() {
  EngineNotifications::RaiseExtraPropTriggerAction(ExtraPropType::汽油桶);
  PropBomb::Trigger();
}
