/*
 * Keeps two pools by weapon id: the saved records, and the catalogue entries built on them. `Load`
 * fills the first and has to run before `Init`, which hands the same record objects to the second,
 * so an unlock shows in both. `Init` ends by selecting the current weapon; until then
 * `curWeaponData` is null, and `GetFreeCheck` and `CheckCurrCanUpgradeWeapon` can't be called.
 * Selecting and unlocking both save first and then notify.
 */
#include "game/player/WeaponManager.h"

#include "engine/base/Text.h"
#include "game/core/ConstsHelper.h"
#include "game/core/EngineNotifications.h"
#include "game/core/GameController.h"
#include "game/core/GameUtil.h"
#include "game/data/ConfigManager.h"
#include "game/data/SaveManager.h"
#include "game/progression/ItemManager.h"
#include "game/sdk/GameEvents.h"

namespace {

constexpr char kWeaponWithFullScope[] = "205";
// A weapon that is won a second time pays so many tenths of its price.
constexpr int kTenthsPaidBack = 6;

// The parts that mend the most pressing of the failed checks.
std::vector<ComponentCategory> Remedies(const RequirementChecks& checks) {
  using enum ComponentCategory;
  // The order of these checks is their rank, and the first failure decides. If both range and clip
  // fail, the answer is muzzle and body, and the clip waits.
  if (!checks[Requirement::Range]) return {muzzle, body};
  if (!checks[Requirement::Stability]) return {grip, body};
  if (!checks[Requirement::Damage]) return {muzzle, body, ammo};
  if (!checks[Requirement::Zoom]) return {scope};
  if (!checks[Requirement::Clip]) return {clip};
  return {};
}

bool CanPay(WeaponData::Price price) { return ItemManager::Instance().CanAfford(price.currency, price.amount); }

}  // namespace

// Rewards of the weapon kind reach `Grant` and `ConversionIfOwned` through this.
void WeaponManager::OnCreate() { ItemManager::Instance().RegisterRewardKind(GetRewardType::Weapon, this); }

WeaponDatas WeaponManager::Save() const {
  WeaponDatas record{curWeaponID, {}, pushWeaponID, pushUpdatetime};
  // Writes copies, so later changes to the pool don't alter a record already handed out.
  for (const auto& [id, saved] : upgradeDataPool) record.lstUpgradeData.push_back(*saved);
  return record;
}

void WeaponManager::Load(std::optional<WeaponDatas> stored) {
  if (stored) {
    for (const UpgradeData& saved : stored->lstUpgradeData) {
      upgradeDataPool.TryAdd(saved.id, std::make_shared<UpgradeData>(saved));
    }
    curWeaponID = stored->curWeaponID;
    pushWeaponID = stored->pushWeaponID;
    pushUpdatetime = stored->pushUpdatetime;
  }
  for (const WeaponEntity& row : ConfigManager::Instance().lstWeaponEntity) {
    // Gives weapons that are new in the table a record. Stored records of weapons no longer in use
    // stay in the pool.
    if (!row.use || upgradeDataPool.Contains(row.id)) continue;
    upgradeDataPool[row.id] = std::make_shared<UpgradeData>();
    upgradeDataPool[row.id]->id = row.id;
  }
  // Set at each load, whatever scope level was stored for this weapon.
  if (const auto* scoped = upgradeDataPool.Find(kWeaponWithFullScope)) (*scoped)->scopeLevel = WeaponData::kMaxLevel;
  // On a first run, and when the weapon has left the table since.
  if (!ConfigManager::Instance().GetWeaponEntity(curWeaponID)) curWeaponID = ConstsHelper::GUIDE_WEAPONID;
  // Stores the records and the current weapon as completed above.
  SaveManager::Instance().Save(*this);
}

void WeaponManager::Init() {
  for (const WeaponEntity& row : ConfigManager::Instance().lstWeaponEntity) {
    // Rows out of use get an entry too. Without a stored record theirs is null, and they count as
    // locked.
    weaponDataPool.TryAdd(row.id, std::make_shared<WeaponData>(row, upgradeDataPool.ValueOr(row.id, nullptr)));
    if (row.use) GameUtil::AddDistinct(weaponBundleList, row.bundleName);
  }
  // Fills `curWeaponData` and `curClassify`, which `Load` leaves alone.
  SelectWeapon(curWeaponID);
}

std::shared_ptr<WeaponData> WeaponManager::GetWeaponData(const std::string& id) const {
  return weaponDataPool.ValueOr(id, nullptr);
}

std::string WeaponManager::GetWeaponName(const std::string& id) const {
  const auto weapon = GetWeaponData(id);
  return weapon ? weapon->weaponEntity->name : "";
}

void WeaponManager::SelectWeapon(const std::string& id) {
  const auto weapon = GetWeaponData(id);
  // An unknown id changes nothing: the old weapon stays, with no save and no notification.
  if (!weapon) return;
  curWeaponID = id;
  curWeaponData = weapon;
  // A type name that the enum lacks counts as Sniper.
  curClassify = EnumFromName<WeaponClassify>(weapon->weaponEntity->weaponType).value_or(WeaponClassify::Sniper);
  SaveManager::Instance().Save(*this);
  EngineNotifications::RaiseWeaponEquiped();
}

bool WeaponManager::CheckWeaponUnlock(const std::string& id) const {
  // Asks the records and not the catalogue, so it already works between `Load` and `Init`.
  const auto saved = upgradeDataPool.ValueOr(id, nullptr);
  return saved && saved->isUnlock;
}

void WeaponManager::UnlockWeapon(const std::string& id) {
  const auto saved = upgradeDataPool.ValueOr(id, nullptr);
  if (!saved) return;
  // The catalogue entry shares this record, so its `IsUnlock` changes with it.
  saved->isUnlock = true;
  SaveManager::Instance().Save(*this);
  EngineNotifications::RaiseWeaponUpdate();
  if (GameController::Instance().useFirebaseLog) GameEvents::sendEarnVirtualCurrency(GetWeaponName(id), 1);
}

RequirementExemptions WeaponManager::GetFreeCheck() const {
  RequirementExemptions exemptions{};
  for (const std::string_view cell : SplitViews(curWeaponData->weaponEntity->excludeProperty, '|')) {
    // The cell lists indices of requirements: "0|2" excuses the first and the third. Text that is
    // no number becomes -1 and is skipped, as is an index past the end.
    const int index = TryParse<int>(cell).value_or(-1);
    if (index >= 0 && index < std::ssize(exemptions)) exemptions[index] = true;
  }
  return exemptions;
}

bool WeaponManager::ReturnWeaponByChapter(int chapter, WeaponType type) const {
  return std::ranges::any_of(weaponDataPool, [&](const auto& entry) {
    const WeaponData& weapon = *entry.second;
    const bool fits =
        weapon.weaponEntity->use && weapon.weaponEntity->level == chapter && weapon.WeaponTypeGet() == type;
    // An owned weapon counts whatever the purse holds; the price matters for locked ones.
    return fits && (weapon.IsUnlock() || CanPay(weapon.UnlockPrice()));
  });
}

bool WeaponManager::CheckCurrCanUpgradeWeapon(const RequirementChecks& levelCheck, const MissionEntity&) const {
  return std::ranges::any_of(Remedies(levelCheck), [this](ComponentCategory part) {
    const auto price = curWeaponData->NextLevelPrice(part);
    // No price means that the part is missing or at its top level, so it can't help.
    return price && CanPay(*price);
  });
}

bool WeaponManager::Grant(const GetRewardItem& reward) {
  UnlockWeapon(reward.id);
  // False for an id without a record, since `UnlockWeapon` then does nothing.
  return CheckWeaponUnlock(reward.id);
}

std::optional<RewardConversion> WeaponManager::ConversionIfOwned(const std::string& id) {
  const auto weapon = GetWeaponData(id);
  if (!weapon || !weapon->IsUnlock()) return std::nullopt;
  const WeaponData::Price price = weapon->UnlockPrice();
  // In the currency of the unlock price. The division comes first and drops the last digit: 1995
  // pays 199 * 6 = 1194.
  return RewardConversion{GetWeaponName(id), price.currency, price.amount / 10 * kTenthsPaidBack};
}
