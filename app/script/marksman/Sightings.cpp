/*
 * Notes each mission event with its game time, in order of arrival, and forgets them all when the
 * entities of a mission have loaded.
 */
#include "app/script/marksman/Sightings.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "game/core/EventsManager.h"
#include "game/core/notifications/MissionEntitiesLoaded.h"

Sightings::Sightings() {
  EngineNotifications::MissionEntitiesLoaded.Add(this, [this] { sightings.clear(); });
  EventsManager::Instance().NotifEvent.Add(this, [this](const MissionEvent& event) {
    sightings.push_back({event, Time().Now(TimeBase::Game)});
  });
}

// Searches from the back, so the latest match counts: with matches at 10 s and 40 s, it gives 5 at
// 45 s.
float Sightings::SecondsSince(const MissionEvent& pattern) const {
  const auto last = std::find_if(sightings.rbegin(), sightings.rend(),
                                 [&](const Sighting& sighting) { return pattern.VerifyTo(sighting.event); });
  return last == sightings.rend() ? kInfinity : static_cast<float>(Time().Now(TimeBase::Game) - last->time);
}
