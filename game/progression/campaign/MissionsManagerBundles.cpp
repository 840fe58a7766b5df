// The bundles that `MissionsManager` names for each mode.
#include "engine/base/Text.h"
#include "game/core/GameController.h"
#include "game/core/GameUtil.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/LevelEntity.h"
#include "game/data/rows/MissionEntity.h"
#include "game/data/rows/RacingEntity.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/modes/AgentMgr.h"
#include "game/progression/modes/TargetManager.h"
#include "game/progression/modes/TowerDefenseMgr.h"
#include "game/progression/weapons/WeaponManager.h"

using Names = MissionsManager::Names;

namespace {

// Collects names of bundles in the order of their first mention.
class BundleList {
 public:
  // Returns the list itself, so that calls can be chained. A name that is in the list already
  // keeps its first place.
  BundleList& Add(std::string_view bundle) {
    GameUtil::AddDistinct(names, bundle);
    return *this;
  }

  BundleList& Add(const Names& bundles) {
    for (const std::string& bundle : bundles) Add(bundle);
    return *this;
  }

  // Turns the scene into the name of its bundle before adding, so two scenes that share a bundle
  // give a single entry.
  BundleList& AddScene(std::string_view scene) { return Add(ConfigManager::Instance().GetSceneBundleName(scene)); }

  BundleList& AddScenes(const Names& scenes) {
    for (const std::string& scene : scenes) AddScene(scene);
    return *this;
  }

  // Takes two look-ups: the cut scene's id leads to a scene, and the scene to its bundle.
  BundleList& AddCutScene(std::string_view id) { return AddScene(ConfigManager::Instance().GetSceneAdditive(id)); }
  BundleList& AddWeapons() { return Add(WeaponManager::Instance().weaponBundleList); }
  BundleList& AddSuits() { return Add(EquipmentManager::GetAllBundlesName()); }

  // Moves the names out and leaves the list without them, so it has to be the last call of a
  // chain.
  Names Take() { return std::move(names); }

 private:
  Names names;
};

// Shared by both agent modes, which differ only in the scenes they pass in. These are widened to
// all their variants before the bundles are looked up.
Names AgentBundles(const Names& scenes) {
  return BundleList().AddScenes(MissionsManager::GetAgentScenesByRandom(scenes)).Add("level_agent_all").Take();
}

}  // namespace

Names MissionsManager::GetMissionBundlesName(const std::string& missionId) {
  const MissionEntity* mission = ConfigManager::Instance().GetMissionEntity(missionId);
  const LevelEntity* level = mission ? ConfigManager::Instance().GetLevelEntity(mission->level) : nullptr;
  // Without a mission row, or without the level row that it refers to, no scene is known and the
  // result is empty.
  if (!level) return {};
  BundleList bundles;
  bundles.AddScene(level->scene);
  // Each kind adds its own prefabs to the scene. Main missions have a bundle for each chapter, so
  // chapter 3 needs "level_main_03", while special and photo missions have one for all.
  switch (GetMissType(mission)) {
    case MissionType::Main:
      bundles.AddCutScene(level->cgStart).AddCutScene(level->cgEnd).AddCutScene(mission->cg);
      return bundles.Add(Format("level_main_{0:D2}", GetMissionChapter(mission))).Take();
    case MissionType::Special: return bundles.Add("level_special_all").Take();
    case MissionType::Photo: return bundles.Add("level_photo_all").AddWeapons().Take();
    // Returns a new empty list, not `bundles`: for other types even the scene added above is left
    // out. They have functions of their own below.
    default: return {};
  }
}

Names MissionsManager::GetTargetBundlesName() {
  return BundleList().AddScenes(TargetManager::GetScenesName()).Add("level_target_all").AddWeapons().Take();
}

Names MissionsManager::GetTowerBundlesName() {
  return BundleList().AddScenes(TowerDefenseMgr::GetScenesName()).Add("level_tower_all").Take();
}

Names MissionsManager::GetRacingBundlesName(const std::string& missionId) {
  // The id is looked up in the table of races, not in that of missions, so a campaign id without a
  // race gives an empty list.
  const RacingEntity* race = ConfigManager::Instance().GetRacingEntity(missionId);
  if (!race) return {};
  BundleList bundles;
  bundles.AddScene(race->scene).Add("level_racing_all");
  return bundles.AddCutScene(race->cgStart).AddCutScene(race->cgEnd).AddSuits().Take();
}

Names MissionsManager::GetAgentNormalBundlesName(int region) {
  return AgentBundles(AgentMgr::Instance().GetScenesNameNormal(region));
}

Names MissionsManager::GetAgentLoopBundlesName() { return AgentBundles(AgentMgr::GetScenesNameLoop()); }

Names MissionsManager::GetPvpBundlesName() { return BundleList().Add("level_pvp_all").AddWeapons().AddSuits().Take(); }

// Nothing is drawn at random here: all variants of each scene are returned, in the order of their
// first mention. One that comes up twice, for instance because a scene is listed twice, is kept
// once.
Names MissionsManager::GetAgentScenesByRandom(const Names& scenes) {
  Names variants;
  for (const std::string& scene : scenes) {
    for (const std::string_view variant : GameController::GetScenesNameAll(scene)) {
      GameUtil::AddDistinct(variants, variant);
    }
  }
  return variants;
}
