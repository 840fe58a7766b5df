/*
 * Names the saved changes of WeaponManager and of one weapon's upgrades, all made on the same
 * weapon and the same part.
 */
#include "game/progression/weapons/WeaponManager.h"
#include "tests/saved/SavedChanges.h"

namespace {

constexpr char kRifleForSale[] = "105";
constexpr ComponentCategory kPart = ComponentCategory::body;

// Dereferences the lookup unchecked, so the id must be one that the manager has data for.
WeaponData& RifleOf(WeaponManager& weapons) { return *weapons.GetWeaponData(kRifleForSale); }

// Up to the first step that takes time.
void UpgradeUntilWait(WeaponManager& weapons) {
  // Also ends at the last level, where there is no next level data, so the loop stops even if no
  // step takes time.
  WeaponData& rifle = RifleOf(weapons);
  while (rifle.GetNextLevelData(kPart) && !rifle.GetWaitTime(kPart)) rifle.UpgradeWithCoin(kPart);
}

// SetWaitTime needs the state that UpgradeUntilWait leaves, a part whose next step has a wait; the
// same function is itself the change in UpgradeWithCoin.
const ChangesOf<WeaponManager> kWeaponChanges{
    {"SelectWeapon", [](auto& weapons) { weapons.SelectWeapon(kRifleForSale); }},
    {"UnlockWeapon", [](auto& weapons) { weapons.UnlockWeapon(kRifleForSale); }},
    {"Grant", [](auto& weapons) { weapons.Grant({.getRewardType = GetRewardType::Weapon, .id = kRifleForSale}); }},
    {"DailyOffer", [](auto& weapons) { weapons.ArsenalPanelGetWeapon_Daily(); },
     /*given=*/[](auto&) { BeginNewDay(); }},
    {"WeaponIsNew", [](auto& weapons) { RifleOf(weapons).WeaponIsNew(); }},
    {"Upgrade", [](auto& weapons) { RifleOf(weapons).Upgrade(kPart); }},
    {"UpgradeWithCoin", UpgradeUntilWait},
    {"SetWaitTime", [](auto& weapons) { RifleOf(weapons).SetWaitTime(kPart); }, /*given=*/UpgradeUntilWait},
    {"UpgradeMaxlevel", [](auto& weapons) { RifleOf(weapons).UpgradeMaxlevel(); }},
};

}  // namespace
