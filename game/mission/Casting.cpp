#include "game/mission/Casting.h"

#include <algorithm>
#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/base/Text.h"
#include "game/core/GameMode.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/MissionEntity.h"
#include "game/data/rows/NpcEntity.h"
#include "game/mission/MainController.h"
#include "game/mission/PasserBy.h"
#include "game/npc/NpcController.h"

namespace {

std::set<std::string> KindsSought(const MainController& mission) {
  std::set<std::string> kinds;
  const auto add = [&](const auto& element) {
    for (const Ref<SceneObject>& target : element.Targets) {
      if (const auto* const person = target ? target->Find<NpcController>() : nullptr)
        kinds.insert(person->npcEntityId);
    }
  };
  std::ranges::for_each(mission.passElements, add);
  std::ranges::for_each(mission.monitorPassElements, add);
  for (const FailElement& element : mission.failElements) {
    if (element.type == MissionFailType::目标抵达终点) add(element);
  }
  return kinds;
}

// Himself first, and then all who may stand in for him.
std::vector<std::string> CandidatesFor(const NpcController& person, const std::set<std::string>& sought) {
  std::vector<std::string> ids{person.npcEntityId};
  const NpcEntity* const row = ConfigManager::Instance().GetNpcEntity(person.npcEntityId);
  if (!row || row->standIns.empty()) return ids;
  for (const std::string_view id : SplitViews(row->standIns, '|')) {
    if (!sought.contains(std::string(id))) ids.emplace_back(id);
  }
  return ids;
}

}  // namespace

void Casting::OnCreate() {
  const auto* const mission = Object().Find<MainController>();
  const MissionEntity* const row = CurrentMode().CampaignRow();
  if (!mission || !row) return;

  const std::set<std::string> sought = KindsSought(*mission);
  std::map<std::string, int> seen;
  std::vector<NpcController*> passersBy;
  for (NpcController* const person : Object().FindAllBelow<NpcController>(Inactive::Include)) {
    const auto* const mark = person->Object().Find<PasserBy>();
    const bool wearsThings = !person->defaultEquips.empty() || !person->equipConfs.empty();
    if (mark && mark->IsEnabled() && !wearsThings && !sought.contains(person->npcEntityId)) {
      passersBy.push_back(person);
    } else {
      ++seen[person->npcEntityId];
    }
  }

  // The mission's name decides, so that it always shows the same people and the game's random numbers are left alone.
  size_t lot = std::hash<std::string>()(row->id);
  for (NpcController* const person : passersBy) {
    std::vector<std::string> candidates = CandidatesFor(*person, sought);
    std::ranges::rotate(candidates, candidates.begin() + static_cast<std::ptrdiff_t>(lot++ % candidates.size()));
    person->npcEntityId = *std::ranges::min_element(candidates, {}, [&](const std::string& id) { return seen[id]; });
    ++seen[person->npcEntityId];
  }
}
