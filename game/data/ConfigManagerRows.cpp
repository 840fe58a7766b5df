/*
 * Forwards each look-up by id to First on the one table that holds its row type. An id therefore
 * has a meaning only within its own table, and the same text may name unrelated rows in two of
 * them. The result points into the table instead of being a copy, so callers test it for null and
 * then read it in place. The look-ups by name, level or score are separate methods, and some of
 * those end in one of these.
 */
#include "game/data/ConfigManager.h"
#include "game/data/rows/AgentEntity.h"
#include "game/data/rows/CGEntity.h"
#include "game/data/rows/CountryEntity.h"
#include "game/data/rows/EffectEntity.h"
#include "game/data/rows/EffectUIEntity.h"
#include "game/data/rows/EquipmentEntity.h"
#include "game/data/rows/ExMissionEntity.h"
#include "game/data/rows/GameTipEntity.h"
#include "game/data/rows/HomeItemEntity.h"
#include "game/data/rows/ItemEntity.h"
#include "game/data/rows/LanguageEntity.h"
#include "game/data/rows/LevelEntity.h"
#include "game/data/rows/MailRewardEntity.h"
#include "game/data/rows/MissionEntity.h"
#include "game/data/rows/NewShopEntity.h"
#include "game/data/rows/NpcEntity.h"
#include "game/data/rows/NpcEquipEntity.h"
#include "game/data/rows/NpcPropEntity.h"
#include "game/data/rows/PlayerRoleEntity.h"
#include "game/data/rows/PropEntity.h"
#include "game/data/rows/PvpRankEntity.h"
#include "game/data/rows/PvpShopEntity.h"
#include "game/data/rows/RacingCarEntity.h"
#include "game/data/rows/RacingEntity.h"
#include "game/data/rows/RoleEntity.h"
#include "game/data/rows/ScenePropEntity.h"
#include "game/data/rows/SevenDayEntity.h"
#include "game/data/rows/ShopEntity.h"
#include "game/data/rows/TargetEntity.h"
#include "game/data/rows/TheatresEntity.h"
#include "game/data/rows/TowerDefenseEntity.h"
#include "game/data/rows/VehicleEntity.h"
#include "game/data/rows/WantedManEntity.h"
#include "game/data/rows/WeaponEntity.h"
#include "game/data/rows/WeaponPartsEntity.h"

// Finds one agent by its own id, whereas GetAgentEntities compares the `point` column and can give
// several.
const AgentEntity* ConfigManager::GetAgentEntity(Id id) const { return lstAgentEntity.First(id); }
// GetSceneAdditive builds on this and turns the null of an unknown cut-scene into an empty scene
// name.
const CGEntity* ConfigManager::GetCGEntity(Id id) const { return lstCGEntity.First(id); }
const CountryEntity* ConfigManager::GetCountryEntity(Id id) const { return lstCountryEntity.First(id); }
const EffectEntity* ConfigManager::GetEffectEntity(Id id) const { return lstEffectEntity.First(id); }
// Reads the table of UI effects, which is separate from the one behind GetEffectEntity, so the two
// take different sets of ids.
const EffectUIEntity* ConfigManager::GetUIEntityById(Id id) const { return lstEffectUIEntity.First(id); }
// CheckEquipExsist relies on the null given for an unknown id.
const EquipmentEntity* ConfigManager::GetEquipmentEntity(Id id) const { return lstEquipmentEntity.First(id); }
const ExMissionEntity* ConfigManager::GetExMissionEntity(Id id) const { return lstExMissionEntity.First(id); }
const GameTipEntity* ConfigManager::GetGameTipEntity(Id id) const { return lstGameTipEntity.First(id); }
const HomeItemEntity* ConfigManager::GetHomeItemEntityByID(Id id) const { return lstHomeItemEntity.First(id); }
const ItemEntity* ConfigManager::GetItemEntityById(Id id) const { return lstItemEntity.First(id); }
const LanguageEntity* ConfigManager::GetLanguageEntity(Id id) const { return lstLanguageEntity.First(id); }
const LevelEntity* ConfigManager::GetLevelEntity(Id id) const { return lstLevelEntity.First(id); }
const MailRewardEntity* ConfigManager::GetMailRewardEntityById(Id id) const { return lstMailRewardEntity.First(id); }
// The overloads that take a chapter and a level put together an id such as "Main_01_05" and end
// here. Their text is a temporary, which is enough because the id is needed only during the
// search, while the returned row belongs to the table.
const MissionEntity* ConfigManager::GetMissionEntity(Id id) const { return lstMissionEntity.First(id); }
const NewShopEntity* ConfigManager::GetNewShopEntityById(Id id) const { return lstNewShopEntity.First(id); }
const NpcEntity* ConfigManager::GetNpcEntity(Id id) const { return lstNpcEntity.First(id); }
const NpcEquipEntity* ConfigManager::GetNpcEquipEntity(Id id) const { return lstNpcEquipEntity.First(id); }
// Compares the id column; GetNpcPropEntityByName searches the same table by name.
const NpcPropEntity* ConfigManager::GetNpcPropEntity(Id id) const { return lstNpcPropEntity.First(id); }
const PlayerRoleEntity* ConfigManager::GetPlayerRoleEntity(Id id) const { return lstPlayerRoleEntity.First(id); }
const PropEntity* ConfigManager::GetPropEntity(Id id) const { return lstPropEntity.First(id); }
// Takes the row's id, which is not the same key as the rank's level or a score. Those go through
// GetPvpRankEntityByLevel and GetPvpRankEntityByScore.
const PvpRankEntity* ConfigManager::GetPvpRankEntity(Id id) const { return lstPvpRankEntity.First(id); }
const PvpShopEntity* ConfigManager::GetPvpShopEntityById(Id id) const { return lstPvpShopEntity.First(id); }
const RacingEntity* ConfigManager::GetRacingEntity(Id id) const { return lstRacingEntity.First(id); }
const RacingCarEntity* ConfigManager::GetRacingCarEntity(Id id) const { return lstRacingCarEntity.First(id); }
const RoleEntity* ConfigManager::GetRoleEntity(Id id) const { return lstRoleEntity.First(id); }
const ScenePropEntity* ConfigManager::GetScenePropEntity(Id id) const { return lstScenePropEntity.First(id); }
const SevenDayEntity* ConfigManager::GetSevenDayEntityById(Id id) const { return lstSevenDayEntity.First(id); }
const ShopEntity* ConfigManager::GetShopEntityById(Id id) const { return lstShopEntity.First(id); }
const TargetEntity* ConfigManager::GetTargetEntity(Id id) const { return lstTargetEntity.First(id); }
const TheatresEntity* ConfigManager::GetTheatresEntity(Id id) const { return lstTheatresEntity.First(id); }
// The list is called lstTowerEntity, without the "Defense" of its row class, so it breaks the
// naming pattern of the other tables.
const TowerDefenseEntity* ConfigManager::GetTowerDefenseEntity(Id id) const { return lstTowerEntity.First(id); }
// The id has to match as a whole here. GetVehicleEntities parses the same ids as numbers and
// groups them by hundreds, so a new vehicle's id also decides its category.
const VehicleEntity* ConfigManager::GetVehicleEntity(Id id) const { return lstVehicleEntity.First(id); }
const WantedManEntity* ConfigManager::GetWantedManEntity(Id id) const { return lstWantedManEntity.First(id); }
// GetWeaponBundlesNames uses this to find a weapon's bundle and answers null with an empty list of
// names. A weapon's name is no substitute for its id; GetWeaponEntityByName takes that.
const WeaponEntity* ConfigManager::GetWeaponEntity(Id id) const { return lstWeaponEntity.First(id); }
const WeaponPartsEntity* ConfigManager::GetWeaponPartsEntity(Id id) const { return lstWeaponPartsEntity.First(id); }
