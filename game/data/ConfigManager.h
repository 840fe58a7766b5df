#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/TSingleton.h"
#include "game/data/ConfigTables.h"

enum class NpcType;
enum class PvpCamp;
enum class PvpMode;
enum class VehicleCategory;

// The configuration tables and the look-ups in them. The lists (`lstMissionEntity`...) and their row classes are
// generated from content/tables/schema.txt. Rows never change or move; a look-up that finds none gives null, and
// lists come in file order unless they say otherwise.
class ConfigManager : public TSingleton<ConfigManager>, public ConfigTables {
 public:
  using Id = std::string_view;

  // Reads the tables, once. At the first that can't be read it logs why, leaves the rest empty and returns false.
  bool Load();
  bool hasLoaded = false;

  // The first row with that id.
  const AgentEntity* GetAgentEntity(Id id) const;
  const CGEntity* GetCGEntity(Id id) const;
  const CountryEntity* GetCountryEntity(Id id) const;
  const EffectEntity* GetEffectEntity(Id id) const;
  const EffectUIEntity* GetUIEntityById(Id id) const;
  const EquipmentEntity* GetEquipmentEntity(Id id) const;
  const ExMissionEntity* GetExMissionEntity(Id id) const;
  const GameTipEntity* GetGameTipEntity(Id id) const;
  const HomeItemEntity* GetHomeItemEntityByID(Id id) const;
  const ItemEntity* GetItemEntityById(Id id) const;
  const LanguageEntity* GetLanguageEntity(Id id) const;
  const LevelEntity* GetLevelEntity(Id id) const;
  const MailRewardEntity* GetMailRewardEntityById(Id id) const;
  const MissionEntity* GetMissionEntity(Id id) const;
  const NewShopEntity* GetNewShopEntityById(Id id) const;
  const NpcEntity* GetNpcEntity(Id id) const;
  const NpcEquipEntity* GetNpcEquipEntity(Id id) const;
  const NpcPropEntity* GetNpcPropEntity(Id id) const;
  const PlayerRoleEntity* GetPlayerRoleEntity(Id id) const;
  const PropEntity* GetPropEntity(Id id) const;
  const PvpRankEntity* GetPvpRankEntity(Id id) const;
  const PvpShopEntity* GetPvpShopEntityById(Id id) const;
  const RacingEntity* GetRacingEntity(Id id) const;
  const RacingCarEntity* GetRacingCarEntity(Id id) const;
  const RoleEntity* GetRoleEntity(Id id) const;
  const ScenePropEntity* GetScenePropEntity(Id id) const;
  const SevenDayEntity* GetSevenDayEntityById(Id id) const;
  const ShopEntity* GetShopEntityById(Id id) const;
  const TargetEntity* GetTargetEntity(Id id) const;
  const TheatresEntity* GetTheatresEntity(Id id) const;
  const TowerDefenseEntity* GetTowerDefenseEntity(Id id) const;
  const VehicleEntity* GetVehicleEntity(Id id) const;
  const WantedManEntity* GetWantedManEntity(Id id) const;
  const WeaponEntity* GetWeaponEntity(Id id) const;
  const WeaponPartsEntity* GetWeaponPartsEntity(Id id) const;

  // Missions and scenes.
  const MissionEntity* GetMissionEntity(int chapter, int level) const;  // 1 and 5 are "Main_01_05"
  const MissionEntity* GetMissionEntity(std::string_view chapter, std::string_view level) const;  // not padded
  std::vector<const MissionEntity*> GetMissionPhoto() const;                                      // the open ones
  const SceneEntity* GetSceneEntity(std::string_view name) const;
  std::string GetSceneBundleName(std::string_view name) const;
  // The scene that a cut-scene needs besides the mission's; empty when it needs none or is unknown.
  std::string GetSceneAdditive(Id cutScene) const;
  // The high-quality variant of the first material whose name occurs in `name`; empty when there is none.
  std::string GetMaterial(std::string_view name) const;
  const NpcPropEntity* GetNpcPropEntityByName(std::string_view name) const;
  std::vector<const VehicleEntity*> GetVehicleEntities(VehicleCategory category) const;  // by their ids' hundreds

  // The arsenal.
  const WeaponEntity* GetWeaponEntityByName(std::string_view name) const;
  std::vector<const WeaponEntity*> GetWeaponEntitiesByLevel(int level) const;  // those in use, by rising damage
  std::vector<const WeaponUpgradeEntity*> GetWeaponUpgradeEntitiesByGunId(Id gunId) const;
  bool CheckEquipExsist(Id id) const { return GetEquipmentEntity(id) != nullptr; }

  // Matches and leaderboards. A rank's scores run from its minimum up to, but without, its maximum.
  std::vector<const PvpEntity*> GetPvpEntityList(int region, PvpMode mode) const;
  const PvpEntity* GetPvpEntityRandom(int region, PvpMode mode) const;
  const PvpAIEntity* GetPvpAIEntity(PvpMode mode, PvpCamp camp, int level) const;
  const PvpRankEntity* GetPvpRankEntityByLevel(int level) const;
  const PvpRankEntity* GetPvpRankEntityByScore(int score) const;
  int GetPvpRankLevel(int score) const;                // 1 for a score outside every rank
  int GetPvpRankScoreMin(int category) const;          // 0 without such a rank
  int GetPvpScoreRandom(int level) const;              // 0 without such a rank
  const RankEntity* GetRankEntity(int ranking) const;  // a bracket includes both its ends

  // The agent mode.
  std::vector<const AgentEntity*> GetAgentEntities(std::string_view point) const;
  const AgentNpcEntity* GetAgentNpcEntity(NpcType type) const;
};
