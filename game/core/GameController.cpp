/*
 * Keeps `missionType` in step with the row chosen for a mode, and answers questions about the
 * current mission through the `GameMode` registered for that type. Each row setter writes its
 * pointer and the type together, so a later `GetMissionLevel` or `GetCgID` reaches the matching
 * mode. At the start it applies the picture quality and the frame rate; on a pause it reports the
 * player's state to the platform. The scene functions read only the fixed district tables.
 */
#include "game/core/GameController.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/base/Device.h"
#include "engine/base/Random.h"
#include "engine/render/RenderWorld.h"
#include "engine/scene/World.h"
#include "game/core/DebugUtil.h"
#include "game/core/GameManager.h"
#include "game/core/GameMode.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/MissionEntity.h"
#include "game/progression/ItemManager.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/FairyUIManager.h"

namespace {

constexpr int kFrameRate = 60;

constexpr std::string_view kDistrict1[] = {"CJ_01_Sunny", "CJ_01_Dusk", "CJ_01_Night"};
constexpr std::string_view kDistrict2[] = {"CJ_02_Sunny", "CJ_02_Night"};
constexpr std::string_view kDistrict3[] = {"CJ_03_Sunny", "CJ_03_Night"};
// Spans, because the districts differ in length. The arrays are static, so a span handed out by
// `GetScenesNameAll` stays valid for the whole run.
constexpr std::span<const std::string_view> kDistricts[] = {kDistrict1, kDistrict2, kDistrict3};

void MemoryLog() {
  Log::Info("Graphics Memory Size:{0}", Device::Current().graphicsMemoryMb);
  Log::Info("System Memory Size:{0}", Device::Current().SystemMemoryMb());
}

// Tells the platform where the player stood when he left.
void SendHomeLog() {
  const MissionsManager& missions = MissionsManager::Instance();
  const ItemManager& items = ItemManager::Instance();
  QZSDKManager::Instance().HomeLog(
      FairyUIManager::Instance().curPage, MissionsManager::GetLevel(missions.GetMaxUnlockedLevel()),
      missions.CheckWeaponAccordNextLevel(WeaponManager::Instance().curWeaponID), items.GetItem(ItemType::Diamond),
      items.GetItem(ItemType::Coin), items.GetItem(ItemType::Power));
}

}  // namespace

void GameController::OnCreate() {
#ifdef GAME_RELEASE
  DebugUtil::SetDebugMode(false);
#endif
}

void GameController::OnStart() {
  MemoryLog();
  UpdatePicQuality();
  Time().targetFrameRate = kFrameRate;
}

void GameController::OnApplicationPause(bool paused) {
  DebugUtil::Log("ApplicationPause：{0}", paused ? "True" : "False");
  // Without a boot no record has been loaded, and the report would send default values as if they
  // were the player's.
  if (paused && hasBooted) SendHomeLog();
}

void GameController::UpdatePicQuality() {
  switch (GameManager::Instance().PictureQuality()) {
    case PictureQualityType::Low: return Rendering().SetQualityLevel(RenderWorld::kLowQuality);
    case PictureQualityType::Mid: return Rendering().SetQualityLevel(RenderWorld::kMiddleQuality);
    case PictureQualityType::High: return Rendering().SetQualityLevel(RenderWorld::kHighQuality);
    // Leaves the renderer at the level it has.
    case PictureQualityType::None: return;
  }
}

void GameController::SetCurMissionEntity(const MissionEntity* row) {
  curMissionEntity = row;
  // A null row clears the level too, so no level of an earlier mission stays behind. `GetMissType`
  // receives that null as well.
  CurLevelEntity = row ? ConfigManager::Instance().GetLevelEntity(row->level) : nullptr;
  missionType = MissionsManager::GetMissType(row);
}

void GameController::SetCurPvpEntity(const PvpEntity* row) {
  // `CurLevelEntity` is not touched here, nor in the three setters below: it still belongs to the
  // campaign row chosen last.
  curPvpEntity = row;
  missionType = MissionType::Pvp;
}

void GameController::SetCurTargetEntity(const TargetEntity* row) {
  curTargetEntity = row;
  missionType = MissionType::Target;
}

void GameController::SetCurTowerEntity(const TowerDefenseEntity* row) {
  curTowerEntity = row;
  missionType = MissionType::Tower;
}

void GameController::SetCurRacingEntity(const RacingEntity* row) {
  curRacingEntity = row;
  missionType = MissionType::Racing;
}

// A type without a registered mode gets the base mode, whose code is `LevelCode::kNone`.
int GameController::GetMissionLevel() const { return GameMode::Of(missionType).AnalyticsCode(); }

std::string GameController::GetCgID(CGType type) const { return GameMode::Of(missionType).CutScene(type); }

std::span<const std::string_view> GameController::GetScenesNameAll(std::string_view scene) {
  for (const auto& district : kDistricts) {
    // Only a whole name matches: "CJ_02_Night" gives "CJ_02_Sunny" and "CJ_02_Night".
    if (std::ranges::find(district, scene) != district.end()) return district;
  }
  return {};
}

std::string GameController::GetSceneNameRandom(std::string_view scene) {
  const auto variants = GetScenesNameAll(scene);
  // The emptiness test comes first, so no index is drawn from zero variants. The scene passed in
  // is itself among the variants and may come back.
  return std::string(variants.empty() ? scene : variants[Random().Index(variants.size())]);
}
