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

// Without a delay they are there in the same frame: at a cut one would see them appear.
void Entrance::Begin() {
  if (delay <= 0) return Enter();
  After(Wait::Seconds(delay), [this] { Enter(); });
}

void Entrance::Enter() {
  for (TweenAnimation* const waiting : Object().FindAllBelow<TweenAnimation>()) {
    if (!waiting->playOnStart) waiting->Play();
  }
  for (SceneObject& child : Object().Children()) child.SetActive(true);
}
