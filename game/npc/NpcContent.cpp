/*
 * Answers questions about people from fixed rules and from the tables: which kind of fighter a
 * prop makes, which build and height a row stands for, which template to load and which weapon
 * matches a prop. The functions keep no state and can be called in any order, but the weapon
 * lookup needs the tables of ConfigManager.
 */
#include "game/npc/NpcContent.h"

#include <algorithm>
#include <utility>

#include "engine/scene/Template.h"
#include "game/core/GameUtil.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/NpcEntity.h"
#include "game/data/rows/NpcPropEntity.h"
#include "game/data/rows/WeaponEntity.h"

namespace {

// Several rows may hold the same gun in different animations.
constexpr std::pair<std::string_view, NpcType> kArmed[] = {{NpcContent::kClub, NpcType::Melee},
                                                           {"380", NpcType::Melee},
                                                           {"391", NpcType::Melee},
                                                           {NpcContent::kRifle, NpcType::Rifle},
                                                           {NpcContent::kPistol, NpcType::Pistol},
                                                           {"322", NpcType::Pistol},
                                                           {"383", NpcType::Pistol},
                                                           {NpcContent::kSniperRifle, NpcType::Sniper},
                                                           {NpcContent::kLongSniperRifle, NpcType::Sniper},
                                                           {"382", NpcType::Sniper},
                                                           {NpcContent::kBomb, NpcType::Bomb},
                                                           {"221", NpcType::RPG},
                                                           {"222", NpcType::RPG},
                                                           {"223", NpcType::RPG},
                                                           {"224", NpcType::RPG}};
// The hundreds of a row's id give the build: 104 / 100 is 1, and so is every id from 100 to 199. A
// new row must therefore be numbered within the hundred of its build.
constexpr int kRowsOfBuild = 100;
// On a body of 1.80 m this gives about 1.87 m, and the scale for women 1.71 m.
constexpr float kStatureOfStrong = 1.04f;
constexpr float kStatureOfWomen = 0.95f;

}  // namespace

NpcType NpcContent::TypeByProp(std::string_view propId) {
  const auto* const found = std::ranges::find(kArmed, propId, &std::pair<std::string_view, NpcType>::first);
  // An empty or unlisted prop makes a Normal person, so the answer is never None, which
  // NpcController reads as still undecided.
  return found == std::end(kArmed) ? NpcType::Normal : found->second;
}

NpcModel NpcContent::BuildOf(const NpcEntity& row) {
  // The number is cast without a check, so an id outside the known hundreds yields a value that
  // NpcModel does not name; StatureOf then falls back to a scale of 1.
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
  // The two tables are joined by name and not by id: the prop's row gives a name, and the weapon's
  // row of that name gives the id. Renaming a row in one table alone breaks the link, and the
  // result is then empty.
  const NpcPropEntity* const prop = tables.GetNpcPropEntity(propId);
  const WeaponEntity* const weapon = prop ? tables.GetWeaponEntityByName(prop->name) : nullptr;
  return weapon ? weapon->id : "";
}
