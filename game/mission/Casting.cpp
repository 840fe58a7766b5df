#include "game/mission/Casting.h"

#include <algorithm>
#include <array>
#include <functional>
#include <map>
#include <set>
#include <span>
#include <string>
#include <vector>

#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "game/core/GameMode.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/MissionEntity.h"
#include "game/data/rows/NpcEntity.h"
#include "game/mission/MainController.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcEquip.h"
#include "game/npc/PasserBy.h"
#include "game/npc/actions/Move.h"
#include "game/npc/vehicles/VehicleController.h"

namespace {

using People = std::vector<NpcController*>;

std::set<const SceneObject*> Sought(const MainController& mission) {
  std::set<const SceneObject*> sought;
  const auto add = [&](const auto& element) {
    for (const Ref<SceneObject>& target : element.Targets) sought.insert(target.Get());
  };
  std::ranges::for_each(mission.passElements, add);
  std::ranges::for_each(mission.monitorPassElements, add);
  std::ranges::for_each(mission.gatlingPassElements, add);
  for (const FailElement& element : mission.failElements) {
    if (element.type == MissionFailType::目标抵达终点) add(element);
  }
  return sought;
}

// Himself first, and then those whom a list of ids names. Below a hat only those who have a body for it: the hair of
// the others would show through.
std::vector<std::string> WithHimself(const std::string& id, std::string_view others, bool underHat) {
  std::vector<std::string> ids{id};
  if (others.empty()) return ids;
  for (const std::string_view other : SplitViews(others, '|')) {
    const NpcEntity* const row = ConfigManager::Instance().GetNpcEntity(other);
    if (row && (!underHat || !row->hatted.empty())) ids.emplace_back(other);
  }
  return ids;
}

// Anybody's head fits a hat. Other things are cut for the build of their wearer, or tell who he is.
bool WearsOnlyHats(const NpcController& person) {
  return std::ranges::all_of(person.defaultEquips, IsHat) &&
         std::ranges::all_of(person.equipConfs, IsHat, &NpcController::EquipConf::id);
}

// The first half of a kind's heads are known from those who are sought, somewhere in the campaign. Everybody else gets
// them last, so that no dead man comes back as a guest.
void PutInTurn(std::vector<std::string>& heads, bool isSought, size_t lot) {
  const std::span<std::string> known = std::span(heads).first((heads.size() + 1) / 2);
  const std::span<std::string> others = std::span(heads).subspan(known.size());
  for (const std::span<std::string> half : {known, others}) {
    if (!half.empty()) std::ranges::rotate(half, half.begin() + static_cast<std::ptrdiff_t>(lot % half.size()));
  }
  if (!isSought) std::ranges::rotate(heads, heads.begin() + std::ssize(known));
}

// All of a kind that stays alike get the same one, so that a player tells them apart by what he was told, and by
// nothing else. Others get one each.
void GiveHeads(const People& cast, const std::set<std::string>& sought, const std::set<std::string>& alike,
               size_t lot) {
  std::set<std::string> underHats;
  for (const NpcController* const person : cast) {
    if (WearsHat(*person)) underHats.insert(person->npcEntityId);
  }
  std::map<std::string, size_t> met;
  for (NpcController* const person : cast) {
    const NpcEntity* const kind = ConfigManager::Instance().GetNpcEntity(person->npcEntityId);
    if (!kind) continue;
    const bool staysAlike = alike.contains(kind->id);
    const bool isHatted = staysAlike ? underHats.contains(kind->id) : WearsHat(*person);
    std::vector<std::string> heads = WithHimself(kind->id, kind->heads, isHatted);
    PutInTurn(heads, sought.contains(kind->id), lot);
    person->npcEntityId = heads[staysAlike ? 0 : met[kind->id]++ % heads.size()];
  }
}

// Each becomes whoever of his candidates has been seen least.
void Replace(const People& passersBy, const People& cast, const std::set<std::string>& sought, size_t lot) {
  std::map<std::string, int> seen;
  for (const NpcController* const person : cast) ++seen[person->npcEntityId];
  // A head that a target has elsewhere comes last.
  for (const NpcController* const person : passersBy) {
    const NpcEntity* const kind = ConfigManager::Instance().GetNpcEntity(person->npcEntityId);
    if (kind && !kind->heads.empty()) seen.try_emplace(kind->id, 1);
  }
  for (NpcController* const person : passersBy) {
    const NpcEntity* const kind = ConfigManager::Instance().GetNpcEntity(person->npcEntityId);
    std::vector<std::string> candidates =
        WithHimself(person->npcEntityId, kind ? kind->standIns : "", WearsHat(*person));
    std::erase_if(candidates, [&](const std::string& id) { return sought.contains(id); });
    std::ranges::rotate(candidates, candidates.begin() + static_cast<std::ptrdiff_t>(lot++ % candidates.size()));
    person->npcEntityId = *std::ranges::min_element(candidates, {}, [&](const std::string& id) { return seen[id]; });
    ++seen[person->npcEntityId];
  }
}

// What one does on his own feet, with room around him.
constexpr std::array<std::string_view, 15> kStandsFreely = {"101", "105", "106", "107", "108", "109", "604", "605",
                                                            "606", "607", "608", "614", "620", "623", "636"};

// Many levels place the same groups, in which everybody would keep the same distances. So each takes a small step from
// his place, and turns a little, but never comes too near to anybody.
void LoosenUp(const People& passersBy, const People& everybody, size_t lot) {
  constexpr float kStep = 0.36f;
  constexpr float kTurn = 20;  // degrees
  constexpr float kRoom = 0.95f;
  for (const NpcController* const person : passersBy) {
    SceneObject& body = person->Object();
    const bool standsFreely = std::ranges::count(kStandsFreely, person->defaultAnimId) > 0;
    if (!standsFreely || body.Find<Move>() || body.FindAbove<VehicleController>()) continue;
    RandomGenerator chance(std::hash<std::string>()(person->Name()) + lot);
    const Vec3 place =
        body.Position() + Quat::Euler(0, chance.Range(0.0f, 360.0f), 0) * Vec3::Forward * chance.Range(0.0f, kStep);
    const bool hasRoom = std::ranges::none_of(everybody, [&](const NpcController* other) {
      return other != person && Distance(other->Object().Position(), place) < kRoom;
    });
    if (hasRoom) body.SetPosition(place);
    body.SetRotation(Quat::Euler(0, chance.Range(-kTurn, kTurn), 0) * body.Rotation());
  }
}

}  // namespace

void Casting::OnCreate() {
  const auto* const mission = Object().Find<MainController>();
  const MissionEntity* const row = CurrentMode().CampaignRow();
  if (!mission || !row) return;

  const People everybody = Object().FindAllBelow<NpcController>(Inactive::Include);
  const std::set<const SceneObject*> sought = Sought(*mission);
  std::set<std::string> kindsSought;
  for (const NpcController* const person : everybody) {
    if (sought.contains(&person->Object())) kindsSought.insert(person->npcEntityId);
  }

  People passersBy;
  People cast;
  std::set<std::string> alike;  // where each of a kind is a target, there is nobody to tell them from
  for (NpcController* const person : everybody) {
    const bool isOfSought = kindsSought.contains(person->npcEntityId);
    const auto* const mark = person->Object().Find<PasserBy>();
    const bool isAnybody = mark && mark->IsEnabled() && WearsOnlyHats(*person) && !isOfSought;
    (isAnybody ? passersBy : cast).push_back(person);
    if (isOfSought && !sought.contains(&person->Object())) alike.insert(person->npcEntityId);
  }

  // The mission's name decides, so that it always shows the same people and the game's random numbers are left alone.
  const size_t lot = std::hash<std::string>()(row->id);
  GiveHeads(cast, kindsSought, alike, lot);
  Replace(passersBy, cast, kindsSought, lot);
  LoosenUp(passersBy, everybody, lot);
}
