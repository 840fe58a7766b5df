#include "game/npc/NpcContent.h"

#include <algorithm>
#include <array>

#include "engine/scene/Template.h"
#include "game/core/GameUtil.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/NpcEntity.h"

namespace {

constexpr std::array<std::string_view, 4> kLaunchers = {"221", "222", "223", "224"};
constexpr int kRowsOfBuild = 100;
constexpr float kStatureOfStrong = 1.04f;
constexpr float kStatureOfWomen = 0.95f;

}  // namespace

NpcType NpcContent::TypeByProp(std::string_view propId) {
  if (propId == kClub) return NpcType::Melee;
  if (propId == kRifle) return NpcType::Rifle;
  if (propId == kPistol) return NpcType::Pistol;
  if (propId == kSniperRifle || propId == kLongSniperRifle) return NpcType::Sniper;
  if (propId == kBomb) return NpcType::Bomb;
  return std::ranges::count(kLaunchers, propId) > 0 ? NpcType::RPG : NpcType::Normal;
}

NpcModel NpcContent::BuildOf(const NpcEntity& row) {
  return static_cast<NpcModel>(GameUtil::ToInt(row.id) / kRowsOfBuild);
}

float NpcContent::StatureOf(const NpcEntity& row) {
  switch (BuildOf(row)) {
    case NpcModel::Man_Strong: return kStatureOfStrong;
    case NpcModel::Woman_Normal:
    case NpcModel::Woman_Normal_New: return kStatureOfWomen;
    default: return 1;
  }
}

SceneObject* NpcContent::Load(std::string_view name) { return LoadTemplate("Prefabs/NpcModel/" + std::string(name)); }

std::string NpcContent::GetWeaponIdByProp(std::string_view propId) {
  const ConfigManager& tables = ConfigManager::Instance();
  const NpcPropEntity* const prop = tables.GetNpcPropEntity(propId);
  const WeaponEntity* const weapon = prop ? tables.GetWeaponEntityByName(prop->name) : nullptr;
  return weapon ? weapon->id : "";
}
