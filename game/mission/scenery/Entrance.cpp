#include "game/mission/scenery/Entrance.h"

#include "engine/tween/TweenAnimation.h"
#include "game/core/EventsManager.h"

void Entrance::OnStart() {
  if (triggerEvents.empty()) return Begin();
  PrepareEvents(triggerEvents, Object());
  EventsManager::Instance().NotifEvent.Add(this, &Entrance::HandleNotifEvent);
}

void Entrance::HandleNotifEvent(const MissionEvent& event) {
  if (AnyMatches(triggerEvents, event)) Begin();
}

void Entrance::Begin() {
  After(Wait::Seconds(delay), [this] {
    for (TweenAnimation* const waiting : Object().FindAllBelow<TweenAnimation>()) {
      if (!waiting->playOnStart) waiting->Play();
    }
    for (SceneObject& child : Object().Children()) child.SetActive(true);
  });
}
