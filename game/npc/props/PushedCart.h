#pragma once

#include <memory>

#include "engine/scene/SceneObject.h"
#include "game/combat/EventCue.h"

class AudioClip;
class NpcController;

// Something on wheels that a person pushes ahead of him. He lets go when he dies or turns to another action.
class PushedCart : public Component {
 public:
  Ref<NpcController> pusher;
  EventCues triggerEvents;            // at which he takes hold of it
  float reach = 1;                    // metres from him to its middle
  std::shared_ptr<AudioClip> squeak;  // sounds now and then while it rolls
  float metresPerSqueak = 0.8f;

  void OnStart() override;
  void OnLateFrame() override;

 private:
  void HandleNotifEvent(const MissionEvent& event);
  void RollAheadOf(const SceneObject& person);

  Ref<Component> heldDuring;  // the pusher's action; absent while nobody holds it
  float metresSinceSqueak = 0;

  DESCRIBE(PushedCart, (Component), pusher, triggerEvents, reach, squeak, metresPerSqueak)
};
