#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "game/combat/EventCue.h"

// In a level: the sky and light of another scene of its district, like "CJ_01_Rain", from the beginning or from a cue
// on.
class Weather : public Component {
 public:
  std::string scene;
  EventCues triggerEvents;

  void OnStart() override;

 private:
  void Break() const;

  DESCRIBE(Weather, (Component), scene, triggerEvents)
};
