#pragma once

#include "engine/scene/SceneObject.h"
#include "game/combat/EventCue.h"

// Some time after a mission event its inactive children enter, and what waits below it with a `TweenAnimation` moves.
// On the keepsake of a last picture it counts from the cut, and the children take no room until then: they may come
// from outside.
class Entrance : public Component {
 public:
  EventCues triggerEvents;  // none: as soon as it is there itself
  float delay = 0.4f;       // seconds

  void OnStart() override;

 private:
  void HandleNotifEvent(const MissionEvent& event);
  void Begin();
  void Enter();

  DESCRIBE(Entrance, (Component), triggerEvents, delay)
};
