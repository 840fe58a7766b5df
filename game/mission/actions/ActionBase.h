#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "game/core/MissionEvent.h"

class IBehaviorAble;
class NpcController;
enum class PanicLevel;

// The base of the scripted actions, which sit on the object of the actor whom they direct. Each kind holds entries; an
// entry begins one frame after a mission event that matches one of its triggers, and throws events of its own when it
// is done, so that a level's script chains from actor to actor. An actor follows one action at a time.
class ActionBase : public Component {
 public:
  void OnCreate() override;
  void OnStart() override;

  bool IsActive() const { return active; }
  // Stops directing the actor. The entry keeps its state and its timers.
  void Exit() { active = false; }

 protected:
  // Fills the blanks in the entries' events.
  virtual void Init() = 0;
  // One frame after the throw.
  virtual void HandleNotifEvent(const MissionEvent& event) = 0;

  // Makes this the actor's current action, and ends the others.
  void Activate();

  Ref<IBehaviorAble> behaviorAble;
  Ref<NpcController> npcCtrl;  // the same actor, if it is a person

 private:
  bool active = false;
};
