/*
 * Keeps the listeners that "1" and "0" events add and remove, and throws 道具触发 at them when asked.
 * Concerns must have said yes before Follow or FollowOrAnswer is called: both read the first
 * parameter, and the late answer dereferences the target.
 */
#include "game/npc/sceneprops/PropLinks.h"

#include <algorithm>
#include <utility>

#include "game/core/EventsManager.h"
#include "game/npc/sceneprops/ScenePropController.h"

namespace {

constexpr std::string_view kLink = "1";
constexpr std::string_view kUnlink = "0";

void TellSetOff(SceneObject& listener, const ScenePropController& prop) {
  EventsManager::Instance().ThrowEvent(MissionEventType::道具触发, &listener, &prop.Object());
}

}  // namespace

bool PropLinks::Concerns(const MissionEvent& event, const ScenePropController& prop) {
  return event.target && event.sender == &prop.Object() && event.parameters.size() == 1;
}

void PropLinks::Follow(const MissionEvent& event) {
  const std::string& wish = event.parameters.front();
  if (wish == kUnlink) std::erase(objects, event.target);
  if (wish == kLink && std::ranges::count(objects, event.target) == 0) objects.push_back(event.target);
}

void PropLinks::FollowOrAnswer(const MissionEvent& event, const ScenePropController& prop) {
  if (prop.isActive && event.parameters.front() == kLink) {
    TellSetOff(*event.target, prop);
  } else {
    Follow(event);
  }
}

void PropLinks::TellAll(const ScenePropController& prop) {
  // The list is emptied before the first event goes out, so a listener that links or unlinks in
  // reply cannot disturb the loop.
  for (const Ref<SceneObject>& listener : std::exchange(objects, {})) {
    if (listener) TellSetOff(*listener, prop);
  }
}
