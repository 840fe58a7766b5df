#pragma once

#include <span>
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/scene/TSingleton.h"
#include "game/core/MissionEvent.h"

// The one channel over which the scripted things of a mission talk. Every listener hears every event, at once and in
// the order of subscription, and decides for itself whether it is meant. A listener that fails is logged, and the next
// one still hears.
class EventsManager : public TSingleton<EventsManager> {
 public:
  using Event = MissionEvent;
  using EventType = MissionEventType;

  ::Event<const Event&> NotifEvent;

  void Init();
  void ThrowEvent(const Event& event);
  void ThrowEvent(EventType type, SceneObject* target = nullptr, SceneObject* sender = nullptr,
                  std::vector<std::string> parameters = {});

  // Fills the blanks of authored events. Events that are thrown by nobody in particular stay as they are, and a panic
  // keeps its empty sender, which means everybody.
  static void InitEvents(std::span<Event> events, SceneObject* defaultTarget, SceneObject* defaultSender);
};
