/*
 * Gathers the weapons of one type and works out which row to select at first and which to scroll
 * to. FirstRow answers with an index into the list it is given, so callers must pass the same
 * list, in the same order, that they show.
 */
#include "game/arsenal/guns/GunList.h"

#include <algorithm>

#include "game/data/rows/WeaponEntity.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/FairyUIManager.h"

namespace {

constexpr char kJackpotWeapon[] = "205";
constexpr int kRowsAhead = 2;

std::string WeaponOfRoute(std::span<WeaponData* const> weapons, TiaoZhuanType route) {
  const WeaponManager& catalogue = WeaponManager::Instance();
  if (GunList::IsForBuying(route)) {
    const int chapter = CampaignRoute::FarthestChapter();
    // The first weapon, in the list's order, whose level equals the farthest chapter reached. If
    // no weapon matches, FirstRow moves on to its next candidate.
    const auto first = std::ranges::find(weapons, chapter, &WeaponData::GetLevel);
    return first == weapons.end() ? "" : (*first)->id;
  }
  switch (route) {
    case TiaoZhuanType::ArsenalToWeapon: return catalogue.pushWeaponID;
    case TiaoZhuanType::PVPToWeapon: return catalogue.GetHasMaxWeapon();
    case TiaoZhuanType::JackpotToWeapon: return kJackpotWeapon;
    default: return {};
  }
}

}  // namespace

namespace GunList {

// The pointers are borrowed: weaponDataPool goes on owning the weapons.
std::vector<WeaponData*> WeaponsOf(WeaponType type) {
  std::vector<WeaponData*> weapons;
  for (const auto& [id, weapon] : WeaponManager::Instance().weaponDataPool) {
    if (weapon->weaponEntity->use && weapon->WeaponTypeGet() == type) weapons.push_back(weapon.get());
  }
  // Weapons with equal sort values keep the order of the pool.
  std::ranges::stable_sort(weapons, {}, [](const WeaponData* weapon) { return weapon->weaponEntity->sort; });
  return weapons;
}

int FirstRow(std::span<WeaponData* const> weapons, TiaoZhuanType route) {
  // The candidates stand in order of preference, and one that this list lacks, such as a weapon of
  // another type, is passed over.
  for (const std::string& id : {FairyUIManager::Instance().selectWeaponId_SJToWQ, WeaponOfRoute(weapons, route),
                                WeaponManager::Instance().curWeaponID}) {
    const auto row = std::ranges::find(weapons, id, &WeaponData::id);
    if (row != weapons.end()) return static_cast<int>(row - weapons.begin());
  }
  // An empty list gives 0 as well, so this is not always a valid row.
  return 0;
}

bool IsForBuying(TiaoZhuanType route) {
  return route == TiaoZhuanType::ChooseToBuyGun || route == TiaoZhuanType::GameToBuyGun;
}

int RowToReveal(int selected, int lastSelected, int rowCount) {
  // Of 10 rows, going from 2 to 5 reveals row 7, and from 8 to 5 row 3. Going on to 9 stays at 9.
  // The inner max keeps the upper bound from being -1 for an empty list, which clamp does not
  // allow.
  return std::clamp(selected + (lastSelected < selected ? kRowsAhead : -kRowsAhead), 0, std::max(rowCount - 1, 0));
}

}  // namespace GunList
