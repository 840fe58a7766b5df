/*
 * Gives the district the name in `scene`, at once when there are no trigger events, otherwise at
 * each event that matches one of them. Without a district nothing happens.
 */
#include "game/mission/scenery/Weather.h"

#include "engine/district/District.h"
#include "game/core/EventsManager.h"

void Weather::OnStart() {
  if (triggerEvents.empty()) return Break();
  PrepareEvents(triggerEvents, Object());
  EventsManager::Instance().NotifEvent.Add(this, [this](const MissionEvent& event) {
    if (AnyMatches(triggerEvents, event)) Break();
  });
}

void Weather::Break() const {
  if (District::Instance) District::Instance->SetScene(scene);
}
