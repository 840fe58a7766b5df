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
  const AgentEntity* GetAgentEntity(Id id) const { return lstAgentEntity.First(id); }
  const CGEntity* GetCGEntity(Id id) const { return lstCGEntity.First(id); }
  const CountryEntity* GetCountryEntity(Id id) const { return lstCountryEntity.First(id); }
  const EffectEntity* GetEffectEntity(Id id) const { return lstEffectEntity.First(id); }
  const EffectUIEntity* GetUIEntityById(Id id) const { return lstEffectUIEntity.First(id); }
  const EquipmentEntity* GetEquipmentEntity(Id id) const { return lstEquipmentEntity.First(id); }
  const ExMissionEntity* GetExMissionEntity(Id id) const { return lstExMissionEntity.First(id); }
  const GameTipEntity* GetGameTipEntity(Id id) const { return lstGameTipEntity.First(id); }
  const HomeItemEntity* GetHomeItemEntityByID(Id id) const { return lstHomeItemEntity.First(id); }
  const ItemEntity* GetItemEntityById(Id id) const { return lstItemEntity.First(id); }
  const LanguageEntity* GetLanguageEntity(Id id) const { return lstLanguageEntity.First(id); }
  const LevelEntity* GetLevelEntity(Id id) const { return lstLevelEntity.First(id); }
  const MailRewardEntity* GetMailRewardEntityById(Id id) const { return lstMailRewardEntity.First(id); }
  const MissionEntity* GetMissionEntity(Id id) const { return lstMissionEntity.First(id); }
  const NewShopEntity* GetNewShopEntityById(Id id) const { return lstNewShopEntity.First(id); }
  const NpcEntity* GetNpcEntity(Id id) const { return lstNpcEntity.First(id); }
  const NpcEquipEntity* GetNpcEquipEntity(Id id) const { return lstNpcEquipEntity.First(id); }
  const NpcPropEntity* GetNpcPropEntity(Id id) const { return lstNpcPropEntity.First(id); }
  const PlayerRoleEntity* GetPlayerRoleEntity(Id id) const { return lstPlayerRoleEntity.First(id); }
  const PropEntity* GetPropEntity(Id id) const { return lstPropEntity.First(id); }
  const PvpRankEntity* GetPvpRankEntity(Id id) const { return lstPvpRankEntity.First(id); }
  const PvpShopEntity* GetPvpShopEntityById(Id id) const { return lstPvpShopEntity.First(id); }
  const RacingEntity* GetRacingEntity(Id id) const { return lstRacingEntity.First(id); }
  const RacingCarEntity* GetRacingCarEntity(Id id) const { return lstRacingCarEntity.First(id); }
  const RoleEntity* GetRoleEntity(Id id) const { return lstRoleEntity.First(id); }
  const ScenePropEntity* GetScenePropEntity(Id id) const { return lstScenePropEntity.First(id); }
  const SevenDayEntity* GetSevenDayEntityById(Id id) const { return lstSevenDayEntity.First(id); }
  const ShopEntity* GetShopEntityById(Id id) const { return lstShopEntity.First(id); }
  const TargetEntity* GetTargetEntity(Id id) const { return lstTargetEntity.First(id); }
  const TheatresEntity* GetTheatresEntity(Id id) const { return lstTheatresEntity.First(id); }
  const TowerDefenseEntity* GetTowerDefenseEntity(Id id) const { return lstTowerEntity.First(id); }
  const VehicleEntity* GetVehicleEntity(Id id) const { return lstVehicleEntity.First(id); }
  const WantedManEntity* GetWantedManEntity(Id id) const { return lstWantedManEntity.First(id); }
  const WeaponEntity* GetWeaponEntity(Id id) const { return lstWeaponEntity.First(id); }
  const WeaponPartsEntity* GetWeaponPartsEntity(Id id) const { return lstWeaponPartsEntity.First(id); }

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
