#include "game/npc/props/PropGroup.h"

#include <algorithm>

#include "game/core/EventsManager.h"

void PropGroup::OnCreate() { EventsManager::Instance().NotifEvent.Add(this, &PropGroup::NotifEventCallback); }

bool PropGroup::CheckAllPropTrigger(const std::vector<Ref<PropBase>>& props) {
  return !props.empty() &&
         std::ranges::all_of(props, [](const Ref<PropBase>& prop) { return prop && prop->IsTrigger(); });
}

// The announcement is a hack event itself and leads back here, so the flag is set first.
void PropGroup::NotifEventCallback(const MissionEvent& event) {
  if (event.eventType != MissionEventType::骇入成功) return;
  for (std::size_t i = 0; i < groupElementList.size(); ++i) {
    GroupElement& element = groupElementList[i];
    if (element.trigger || !CheckAllPropTrigger(element.propList)) continue;
    element.trigger = true;
    EventsManager::Instance().ThrowEvent(MissionEventType::骇入成功, nullptr, &Object(), {std::to_string(i)});
  }
}
