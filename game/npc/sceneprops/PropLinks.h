#pragma once

#include <vector>

#include "engine/scene/SceneObject.h"

class ScenePropController;
struct MissionEvent;

// The objects that events have linked to a scene prop, each once, in the order of their coming.
class PropLinks {
 public:
  // Whether the event has the form of all that a prop listens to: from the prop, to a target, with one parameter.
  static bool Concerns(const MissionEvent& event, const ScenePropController& prop);

  // "1" links the event's target, "0" unlinks it.
  void Follow(const MissionEvent& event);
  // Likewise, for those who wait for the prop to go off. One who comes too late is told at once.
  void FollowOrAnswer(const MissionEvent& event, const ScenePropController& prop);
  // Throws `setOff` at each, and forgets them.
  void TellAll(const ScenePropController& prop);

  const std::vector<Ref<SceneObject>>& Objects() const { return objects; }

 private:
  std::vector<Ref<SceneObject>> objects;
};
