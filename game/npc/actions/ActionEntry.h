#pragma once

#include <string>

#include "engine/base/Describe.h"
#include "game/combat/EventCue.h"

// What the entries of all kinds of action share: when they begin, what comes before their work, and what they tell
// when it is done.
struct ActionEntry {
  enum class Stage { None, Delay, Origin, Work, Complete };

  EventCues triggerEvents = FromStart();
  float delay = 0;           // used up by the first run
  float originWaitTime = 0;  // seconds in a first pose, after the delay
  std::string originAnimId;
  Ref<SceneObject> targetLooked;  // a person turns to it while waiting
  EventCues completeEvents;

  Stage stage = Stage::None;
  float originTimer = 0;

  DESCRIBE(ActionEntry, (), triggerEvents, delay, originWaitTime, originAnimId, targetLooked, completeEvents)
};
