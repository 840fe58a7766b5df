#include "game/npc/NpcGroup.h"

#include <algorithm>

#include "game/core/EventsManager.h"
#include "game/npc/NpcController.h"

namespace {

bool CheckAllNpcDie(const std::vector<Ref<NpcController>>& people) {
  // One who has not been spawned yet has no hit points either, but has taken no blow.
  const auto isDead = [](const Ref<NpcController>& npc) {
    return !npc || (!npc->IsAlive() && npc->CurHitType() != HitType::None);
  };
  return !people.empty() && std::ranges::all_of(people, isDead);
}

}  // namespace

void NpcGroup::OnCreate() { EventsManager::Instance().NotifEvent.Add(this, &NpcGroup::HandleNotifEvent); }

void NpcGroup::HandleNotifEvent(const MissionEvent& event) {
  if (event.eventType != MissionEventType::目标死亡) return;
  for (size_t index = 0; index < groupElementList.size(); ++index) {
    GroupElement& element = groupElementList[index];
    if (element.trigger || !CheckAllNpcDie(element.npcList)) continue;
    element.trigger = true;  // before the throw, which comes back here
    EventsManager::Instance().ThrowEvent(MissionEventType::目标死亡, nullptr, &Object(), {std::to_string(index)});
  }
}
