#pragma once

#include <span>
#include <string>
#include <string_view>

#include "engine/scene/TSingleton.h"
#include "game/core/CGType.h"
#include "game/core/MissionType.h"

class MissionCtrl;
struct LevelEntity;
struct MissionEntity;
struct PvpEntity;
struct RacingEntity;
struct TargetEntity;
struct TowerDefenseEntity;

NAMED_ENUM(VersionType, GP, IOS);

// Holds what is being played: the mode, its controller and the table row of each mode. Choosing a row for one mode
// leaves the rows of the others as they are.
class GameController : public TSingleton<GameController> {
 public:
  VersionType curVersion = VersionType::GP;
  bool useFirebaseLog = true;  // whether analytics are sent
  bool applyAB = false;        // content comes from bundles, not from the resources
  bool localAB = false;        // the bundles are installed, and need no download

  // Stays false when Boot can't read the tables. Then no record has been loaded or saved, and the game must not run.
  bool hasBooted = false;

  MissionType missionType = MissionType::Main;
  Ref<MissionCtrl> missionCtrl;  // a controller enters itself at its creation
  const LevelEntity* CurLevelEntity = nullptr;

  void OnCreate() override;
  void OnStart() override;
  void OnApplicationPause(bool paused) override;

  // Rows are null until one is chosen. Each setter also sets `missionType`; the campaign's sets `CurLevelEntity` too.
  // A row outlasts its mode's turn, so only that mode reads it here: shared code asks `CurrentMode()`.
  const MissionEntity* CurMissionEntity() const { return curMissionEntity; }
  const PvpEntity* CurPvpEntity() const { return curPvpEntity; }
  const TargetEntity* CurTargetEntity() const { return curTargetEntity; }
  const TowerDefenseEntity* CurTowerEntity() const { return curTowerEntity; }
  const RacingEntity* CurRacingEntity() const { return curRacingEntity; }
  void SetCurMissionEntity(const MissionEntity* row);
  void SetCurPvpEntity(const PvpEntity* row);
  void SetCurTargetEntity(const TargetEntity* row);
  void SetCurTowerEntity(const TowerDefenseEntity* row);
  void SetCurRacingEntity(const RacingEntity* row);

  // The number by which logs and analytics know the current mission.
  int GetMissionLevel() const;
  // Empty when the current mission has no such cut-scene.
  std::string GetCgID(CGType type) const;
  static std::string GetCgChristmas() { return "201"; }
  // Destroys the current mission's object, if there is one. Defined on the stage, in GameControllerMission.cpp.
  void ClearMission();

  // A district at all its times of day; empty for a scene that has no such variants.
  static std::span<const std::string_view> GetScenesNameAll(std::string_view scene);
  // One of those, or the scene itself.
  static std::string GetSceneNameRandom(std::string_view scene);

  // Hands the player's picture quality to the renderer.
  static void UpdatePicQuality();

 private:
  const MissionEntity* curMissionEntity = nullptr;
  const PvpEntity* curPvpEntity = nullptr;
  const TargetEntity* curTargetEntity = nullptr;
  const TowerDefenseEntity* curTowerEntity = nullptr;
  const RacingEntity* curRacingEntity = nullptr;

  DESCRIBE(GameController, (Component), curVersion, useFirebaseLog, applyAB, localAB)
};
