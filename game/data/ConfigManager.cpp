/*
 * Answers the look-ups that need more than a row's id: by name, by several columns, by a range of
 * numbers or by a key built from parts. Load has to succeed first, as it fills the tables that the
 * other methods search. Each look-up scans its table in file order, so where several rows fit, a
 * single result is the first of them. Ranges are stored as text and parsed again for each row
 * tested, which makes the score and ranking look-ups the costlier ones.
 */
#include "game/data/ConfigManager.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "game/data/TableFile.h"
#include "game/data/rows/AgentEntity.h"
#include "game/data/rows/AgentNpcEntity.h"
#include "game/data/rows/CGEntity.h"
#include "game/data/rows/MaterialEntity.h"
#include "game/data/rows/MissionEntity.h"
#include "game/data/rows/NpcPropEntity.h"
#include "game/data/rows/PvpAIEntity.h"
#include "game/data/rows/PvpEntity.h"
#include "game/data/rows/PvpRankEntity.h"
#include "game/data/rows/RankEntity.h"
#include "game/data/rows/SceneEntity.h"
#include "game/data/rows/VehicleEntity.h"
#include "game/data/rows/WeaponEntity.h"
#include "game/data/rows/WeaponUpgradeEntity.h"

namespace {

// The integers of a cell such as "100-200". There is always at least one.
std::vector<int> Limits(std::string_view cell) {
  // "100-200" gives 100 and 200, and "7" gives just 7. A dash is always taken as the separator, so
  // a cell can't express a negative limit.
  std::vector<int> limits;
  for (const std::string_view part : SplitViews(cell, '-')) limits.push_back(ParseInt(part));
  return limits;
}

// Works for any row type with a `name`. The predicate holds only a view, so it must not outlive
// the text it was made from; the callers here use it up within one search.
auto Named(std::string_view name) {
  return [name](const auto& row) { return row.name == name; };
}

}  // namespace

bool ConfigManager::Load() {
  try {
    LoadTables();
    // Reached only when every table was read, since a TableError leaves the block before it. Other
    // exceptions pass on to the caller.
    hasLoaded = true;
  } catch (const TableError& error) {
    Log::Error("{0}", error.what());
  }
  return hasLoaded;
}

const MissionEntity* ConfigManager::GetMissionEntity(int chapter, int level) const {
  return GetMissionEntity(Format("Main_{0:D2}_{1:D2}", chapter, level));
}

const MissionEntity* ConfigManager::GetMissionEntity(std::string_view chapter, std::string_view level) const {
  // The parts go in as they are: "1" and "5" give "Main_1_5", which is a different id from the
  // padded "Main_01_05".
  return GetMissionEntity(Format("Main_{0}_{1}", chapter, level));
}

std::vector<const MissionEntity*> ConfigManager::GetMissionPhoto() const {
  return lstMissionEntity.FindAll([](const MissionEntity& row) { return row.open && Contains(row.id, "Photo"); });
}

const SceneEntity* ConfigManager::GetSceneEntity(std::string_view name) const {
  return lstSceneEntity.Find(Named(name));
}

std::string ConfigManager::GetSceneBundleName(std::string_view name) const {
  // An empty name is answered without a search, so it can't match a row whose name is empty.
  const SceneEntity* scene = name.empty() ? nullptr : GetSceneEntity(name);
  return scene ? scene->bundle : "";
}

std::string ConfigManager::GetSceneAdditive(Id cutScene) const {
  const CGEntity* row = GetCGEntity(cutScene);
  return row ? row->addScene : "";
}

std::string ConfigManager::GetMaterial(std::string_view name) const {
  // The search runs the other way round from Named: the row's name has to occur in the given one.
  // With a row "Steel" listed before "SteelPlate", the name "SteelPlate_01" gives "Steel_High", so
  // the order of the rows matters.
  const MaterialEntity* material =
      lstMaterialEntity.Find([&](const MaterialEntity& row) { return Contains(name, row.name); });
  return material ? material->name + "_High" : "";
}

const NpcPropEntity* ConfigManager::GetNpcPropEntityByName(std::string_view name) const {
  return lstNpcPropEntity.Find(Named(name));
}

std::vector<const VehicleEntity*> ConfigManager::GetVehicleEntities(VehicleCategory category) const {
  constexpr int kIdsPerCategory = 100;
  // Integer division drops the last two digits: the ids 200 to 299 all belong to the category with
  // the value 2.
  return lstVehicleEntity.FindAll(
      [&](const VehicleEntity& row) { return ParseInt(row.id) / kIdsPerCategory == static_cast<int>(category); });
}

const WeaponEntity* ConfigManager::GetWeaponEntityByName(std::string_view name) const {
  return lstWeaponEntity.Find(Named(name));
}

std::vector<const WeaponEntity*> ConfigManager::GetWeaponEntitiesByLevel(int level) const {
  auto weapons = lstWeaponEntity.FindAll([&](const WeaponEntity& row) { return row.use && row.level == level; });
  // The sort is stable, so weapons with equal damage stay in file order.
  std::ranges::stable_sort(weapons, {}, &WeaponEntity::damage);
  return weapons;
}

std::vector<const WeaponUpgradeEntity*> ConfigManager::GetWeaponUpgradeEntitiesByGunId(Id gunId) const {
  return lstWeaponUpgradeEntity.FindAll([&](const WeaponUpgradeEntity& row) { return row.gunID == gunId; });
}

std::vector<const PvpEntity*> ConfigManager::GetPvpEntityList(int region, PvpMode mode) const {
  return lstPvpEntity.FindAll(
      [&](const PvpEntity& row) { return row.region == region && row.mode == static_cast<int>(mode); });
}

const PvpEntity* ConfigManager::GetPvpEntityRandom(int region, PvpMode mode) const {
  const std::vector<const PvpEntity*> maps = GetPvpEntityList(region, mode);
  // The empty list is tested first, because there would be no element to pick.
  return maps.empty() ? nullptr : maps[Random().Index(maps.size())];
}

const PvpAIEntity* ConfigManager::GetPvpAIEntity(PvpMode mode, PvpCamp camp, int level) const {
  return lstPvpAIEntity.Find([&](const PvpAIEntity& row) {
    return row.mode == static_cast<int>(mode) && row.camp == static_cast<int>(camp) && row.level == level;
  });
}

const PvpRankEntity* ConfigManager::GetPvpRankEntityByLevel(int level) const {
  return lstPvpRankEntity.Find([&](const PvpRankEntity& row) { return row.level == level; });
}

const PvpRankEntity* ConfigManager::GetPvpRankEntityByScore(int score) const {
  // A score outside every rank becomes level 1 on the way, so it gives the row of that level.
  return GetPvpRankEntityByLevel(GetPvpRankLevel(score));
}

int ConfigManager::GetPvpRankLevel(int score) const {
  const PvpRankEntity* rank = lstPvpRankEntity.Find([&](const PvpRankEntity& row) {
    const std::vector<int> limits = Limits(row.score);
    // With the ranks "100-200" and "200-300", a score of 200 belongs to the second only. The size
    // test comes first because a cell with one number has no limits[1]; such a row matches no
    // score.
    return limits.size() >= 2 && limits[0] <= score && score < limits[1];
  });
  return rank ? rank->level : 1;
}

int ConfigManager::GetPvpRankScoreMin(int category) const {
  // Where ranks share a category, the first in the file supplies the minimum, so the lowest of
  // them has to be listed first.
  const PvpRankEntity* rank = lstPvpRankEntity.Find([&](const PvpRankEntity& row) { return row.category == category; });
  return rank ? Limits(rank->score).front() : 0;
}

int ConfigManager::GetPvpScoreRandom(int level) const {
  const PvpRankEntity* rank = GetPvpRankEntityByLevel(level);
  if (!rank) return 0;
  const std::vector<int> limits = Limits(rank->score);
  // A cell with a single number serves as both limits.
  return Random().Range(limits.front(), limits.back());
}

const RankEntity* ConfigManager::GetRankEntity(int ranking) const {
  return lstRankEntity.Find([&](const RankEntity& row) {
    const std::vector<int> limits = Limits(row.ranking);
    // The bracket "4-10" takes in both 4 and 10, unlike a score range. A cell needs exactly two
    // numbers, so a single place has to be written as "1-1".
    return limits.size() == 2 && limits[0] <= ranking && ranking <= limits[1];
  });
}

std::vector<const AgentEntity*> ConfigManager::GetAgentEntities(std::string_view point) const {
  return lstAgentEntity.FindAll([&](const AgentEntity& row) { return row.point == point; });
}

const AgentNpcEntity* ConfigManager::GetAgentNpcEntity(NpcType type) const {
  // The id is compared as a number, so the table's ids have to agree with the values of NpcType.
  return lstAgentNpcEntity.Find([&](const AgentNpcEntity& row) { return ParseInt(row.id) == static_cast<int>(type); });
}
