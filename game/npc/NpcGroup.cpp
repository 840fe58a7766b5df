#include "game/npc/NpcGroup.h"

#include <algorithm>

#include "game/core/EventsManager.h"
#include "game/npc/NpcController.h"

namespace {

// One who has not been spawned yet has no hit points either, but has taken no blow.
bool IsDead(const Ref<NpcController>& npc) { return !npc || (!npc->IsAlive() && npc->CurHitType() != HitType::None); }

}  // namespace

void NpcGroup::OnCreate() { EventsManager::Instance().NotifEvent.Add(this, &NpcGroup::HandleNotifEvent); }

bool NpcGroup::WaitsOnlyFor(const NpcController& person) const {
  return std::ranges::any_of(groupElementList, [&](const GroupElement& element) {
    return std::ranges::count(element.npcList, &person, &Ref<NpcController>::Get) > 0 &&
           std::ranges::all_of(element.npcList,
                               [&](const Ref<NpcController>& npc) { return npc.Get() == &person || IsDead(npc); });
  });
}

void NpcGroup::HandleNotifEvent(const MissionEvent& event) {
  if (event.eventType != MissionEventType::目标死亡) return;
  for (size_t index = 0; index < groupElementList.size(); ++index) {
    GroupElement& element = groupElementList[index];
    if (element.trigger || element.npcList.empty() || !std::ranges::all_of(element.npcList, IsDead)) continue;
    element.trigger = true;  // before the throw, which comes back here
    EventsManager::Instance().ThrowEvent(MissionEventType::目标死亡, nullptr, &Object(), {std::to_string(index)});
  }
}
