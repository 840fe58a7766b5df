/*
 * Sends mission events to the listeners of NotifEvent and fills the blanks of authored ones. Both
 * forms of ThrowEvent end in the same guarded raise.
 */
#include "game/core/EventsManager.h"

#include "game/core/DebugUtil.h"

namespace {

bool IsThrownByNobody(MissionEventType type) {
  using enum MissionEventType;
  return type == 关卡开始 || type == 关卡通过 || type == 前往下一关 || type == 拍照;
}

}  // namespace

void EventsManager::Init() { DebugUtil::Log("EventsManager inited."); }

void EventsManager::ThrowEvent(const Event& event) {
  NotifEvent.RaiseGuarded("A listener of the mission's events", event);
}

void EventsManager::ThrowEvent(EventType type, SceneObject* target, SceneObject* sender,
                               std::vector<std::string> parameters) {
  // The event is a temporary that ends with this call, so a listener that needs it later must copy
  // it.
  ThrowEvent(Event{.eventType = type, .target = target, .sender = sender, .parameters = std::move(parameters)});
}

void EventsManager::InitEvents(std::span<Event> events, SceneObject* defaultTarget, SceneObject* defaultSender) {
  for (Event& event : events) {
    if (IsThrownByNobody(event.eventType)) continue;
    if (!event.target) event.target = defaultTarget;
    // A panic still gets the default target above; only its sender stays empty.
    if (!event.sender && event.eventType != EventType::制造恐慌) event.sender = defaultSender;
  }
}
