#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "game/core/MissionEvent.h"

// The events of the running mission, as far as a scripted player has witnessed them.
class Sightings : public Tracked {
 public:
  Sightings();

  // Game seconds since the last event that matches; infinite when there was none.
  float SecondsSince(const MissionEvent& pattern) const;

 private:
  struct Sighting {
    MissionEvent event;
    double time;
  };

  std::vector<Sighting> sightings;
};
