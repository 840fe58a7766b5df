/*
 * Derives a weapon's stats from its table row plus the steps of its parts, and turns upgrades into
 * changes of the player's record. `upgradeData` holds the levels and `weaponProperty` the sums
 * that follow from them, so whatever raises a level has to bring both into step. An upgrade with
 * coins either takes effect at once or notes an end time in the record; a later `Upgrade` removes
 * that note and raises the level. Without a record, part levels read as 0 and the methods that
 * write to the record do nothing.
 */
#include "game/progression/weapons/WeaponData.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Text.h"
#include "game/core/DebugUtil.h"
#include "game/core/GameController.h"
#include "game/core/TimeMgr.h"
#include "game/core/notifications/WeaponUpdate.h"
#include "game/core/notifications/WeaponUpgradeEffect.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/WeaponEntity.h"
#include "game/progression/weapons/PartWaits.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/sdk/GameEvents.h"

namespace {

// Scopes from a grade on: their top magnification, and by how much each step of the zoom multiplies it.
struct ZoomBand {
  float grade;
  float top;
  float stepFactor;
};
// Has to stay in ascending order of grade, because `BandOf` keeps the last band that the grade
// reaches. A grade below 0 still gets the first one.
constexpr ZoomBand kZoomBands[] = {{0, 5, 2}, {8, 10, 7.0f / 3}, {12, 15, 8.0f / 3}, {16, 20, 3}};
constexpr int kTopZoomStep = 2;

ZoomBand BandOf(float grade) {
  ZoomBand reached = kZoomBands[0];
  for (const ZoomBand& band : kZoomBands) {
    if (grade >= band.grade) reached = band;
  }
  return reached;
}

// Saves the manager's whole record, not just this weapon. That is enough because a weapon of the
// catalogue shares its `UpgradeData` with the manager.
void SaveAndAnnounce() {
  WeaponManager::Instance().SaveInfo();
  EngineNotifications::RaiseWeaponUpdate();
}

}  // namespace

WeaponData::WeaponData(const WeaponEntity& row, std::shared_ptr<UpgradeData> saved)
    : id(row.id), weaponEntity(&row), upgradeData(std::move(saved)) {
  for (const WeaponUpgradeEntity* partRow : ConfigManager::Instance().GetWeaponUpgradeEntitiesByGunId(id)) {
    const ComponentData part = ComponentData::Parse(*partRow);
    // The first row for a part wins, and later ones for the same part are dropped. The list has to
    // be complete before `UpdateData` sums it up.
    if (!FindPart(part.category)) lstComponent.push_back(part);
  }
  UpdateData();
}

WeaponType WeaponData::WeaponTypeGet() const { return WeaponManager::GetWeaponType(id); }

bool WeaponData::IsVip() const { return weaponEntity->vip; }

int WeaponData::GetLevel() const { return weaponEntity->level; }

std::string WeaponData::GetIcon() const { return WeaponManager::GetWeaponIcon(id); }

void WeaponData::Unlock() {
  if (!upgradeData) return;
  upgradeData->isUnlock = true;
  SaveAndAnnounce();
  if (GameController::Instance().useFirebaseLog) GameEvents::sendEarnVirtualCurrency(weaponEntity->name, 1);
}

void WeaponData::WeaponIsNew() {
  if (!upgradeData) return;
  // The stored flag runs opposite to the method `isNew()`: setting it makes that method return
  // false.
  upgradeData->isNew = true;
  SaveAndAnnounce();
}

// The cell reads "coins/diamonds": "500/20" gives 500 coins and 20 diamonds. Without a slash the
// error is logged and the whole cell counts as coins.
WeaponData::UnlockPrices WeaponData::GetUnlockPrice() const {
  const std::string_view cell = weaponEntity->price;
  if (cell.find('/') == cell.npos) {
    DebugUtil::LogError("武器ID{0} price配置错误", id);
    return {ParseInt(cell), 0};
  }
  const auto pieces = SplitViews(cell, '/');
  return {ParseInt(pieces[0]), ParseInt(pieces[1])};
}

WeaponData::Price WeaponData::UnlockPrice() const {
  const auto [coin, diamond] = GetUnlockPrice();
  // Coins go first if there are any: "500/20" costs 500 coins, "0/20" costs 20 diamonds.
  return coin != 0 ? Price{ItemType::Coin, coin} : Price{ItemType::Diamond, diamond};
}

void WeaponData::UpdateData() {
  // A new object, not a change in place: whoever holds the old pointer keeps the old stats.
  weaponProperty = std::make_shared<WeaponProperty>(BaseStats());
  for (const ComponentData& part : lstComponent) {
    *weaponProperty += part.TotalAt(GetComponentCategoryLevel(part.category));
  }
}

void WeaponData::UpdateData(int level) {
  // Puts a fresh record in place of the shared one instead of writing to it, so the player's saved
  // levels stay as they are.
  upgradeData = std::make_shared<UpgradeData>(UpgradeData::AtLevel(id, level));
  weaponProperty = std::make_shared<WeaponProperty>(BaseStats());
  for (const ComponentData& part : lstComponent) *weaponProperty += part.TotalAt(level);
}

WeaponProperty WeaponData::GetWeaponMaxAttributeByComponentCategory() const {
  WeaponProperty added;
  for (const ComponentData& part : lstComponent) added += part.TotalAt(kMaxLevel);
  return added;
}

float WeaponData::GetZoom(int level) const {
  if (level <= 0) return 1;
  const ZoomBand band = BandOf(weaponProperty->zoomLevels);
  // Step 2 gives the top itself, and step 1 divides it by the factor. A scope of grade 8 shows 10
  // / (7/3), about 4.3, at step 1 and 10 at step 2.
  return band.top * std::pow(band.stepFactor, static_cast<float>(level - kTopZoomStep));
}

float WeaponData::GetMaxZoom() const { return BandOf(weaponProperty->zoomLevels).top; }

int WeaponData::GetComponentCategoryLevel(ComponentCategory category) const {
  return upgradeData ? upgradeData->GetLevelByName(NameOf(category)) : 0;
}

std::optional<PartLevel> WeaponData::GetNextLevelData(ComponentCategory category) const {
  const ComponentData* const part = FindPart(category);
  const int level = GetComponentCategoryLevel(category);
  const int highest = HighestLevelOf(category);
  if (!part || level >= highest) return std::nullopt;
  // `steps` counts from 0, so the entry at the current level is the step to the next one: a part
  // at level 2 takes `steps[2]` to reach 3. The check above keeps the index below the highest
  // level.
  return part->steps[level];
}

PartLevel WeaponData::GetNextLevelData1(ComponentCategory category) const {
  return GetNextLevelData(category).value_or(PartLevel());
}

std::optional<WeaponData::Price> WeaponData::NextLevelPrice(ComponentCategory category) const {
  const std::optional<PartLevel> next = GetNextLevelData(category);
  if (!next) return std::nullopt;
  const int coins = static_cast<int>(next->coinCost);
  return coins > 0 ? Price{ItemType::Coin, coins} : Price{ItemType::Token, static_cast<int>(next->tokenCost)};
}

int WeaponData::GetNextLevelPriceData(ComponentCategory category, int level) const {
  const ComponentData* const part = FindPart(category);
  int coins = 0;
  // From level 2 to 4 this adds `steps[2]` and `steps[3]`. The sum is 0 if the part is missing or
  // already that high, and levels above the highest add nothing.
  for (int step = GetComponentCategoryLevel(category); part && step < std::min(level, kMaxLevel); ++step) {
    coins += static_cast<int>(part->steps[step].coinCost);
  }
  return coins;
}

void WeaponData::Upgrade(ComponentCategory category) {
  // Has to be read before the level rises, since afterwards the same call would give the step
  // after this one.
  const std::optional<PartLevel> next = GetNextLevelData(category);
  if (!next || !upgradeData) return;
  upgradeData->upgradeDic.Remove(NameOf(category));
  upgradeData->Upgrade(NameOf(category));
  *weaponProperty += *next;
  // Comes after the level has risen, so that the other rifles are measured against the new scope.
  if (category == ComponentCategory::scope) WeaponManager::Instance().PassOnBestScope();
  EngineNotifications::RaiseWeaponUpgrade();
  SaveAndAnnounce();
}

void WeaponData::UpgradeWithCoin(ComponentCategory category) {
  const std::optional<PartLevel> next = GetNextLevelData(category);
  if (!next || !upgradeData) return;
  const TimeSpan wait = PartWaits::LengthOf(*next);
  if (wait == TimeSpan()) return Upgrade(category);
  // A wait that already runs keeps its end time; a second call doesn't start it again.
  if (GetWaitTime(category)) return;
  PartWaits::WaitUntil(*this, category, TimeMgr::Instance().UtcNow() + wait);
  SaveAndAnnounce();
}

std::optional<DateTime> WeaponData::GetWaitTime(ComponentCategory category) const {
  const std::string* const end = upgradeData ? upgradeData->upgradeDic.Find(NameOf(category)) : nullptr;
  if (!end || end->empty()) return std::nullopt;
  // Brought to UTC because the end times are set from `UtcNow`.
  return DateTime::Parse(*end).ToUniversalTime();
}

void WeaponData::SetWaitTime(ComponentCategory category) {
  // Saves only if there was a wait to remove.
  if (upgradeData && upgradeData->upgradeDic.Remove(NameOf(category))) WeaponManager::Instance().SaveInfo();
}

void WeaponData::UpgradeMaxlevel() {
  if (!upgradeData) return;
  UpgradeData& data = *upgradeData;
  // Sets the fields directly, so no waits are started and no upgrade is announced. The stats are
  // then rebuilt in place, which lets holders of the pointer see them.
  data.ammoLevel = data.bodyLevel = data.clipLevel = data.gripLevel = data.muzzleLevel = data.scopeLevel = kMaxLevel;
  *weaponProperty = BaseStats();
  *weaponProperty += GetWeaponMaxAttributeByComponentCategory();
  WeaponManager::Instance().SaveInfo();
}

// The pointer leads into this weapon's own list, which is filled in the constructor; a copy of the
// weapon has its own parts.
const ComponentData* WeaponData::FindPart(ComponentCategory category) const {
  const auto found = std::ranges::find(lstComponent, category, &ComponentData::category);
  return found == lstComponent.end() ? nullptr : &*found;
}

WeaponProperty WeaponData::BaseStats() const {
  const WeaponEntity& row = *weaponEntity;
  // The values go in by position, so their order has to match that of `WeaponProperty`.
  return {row.clipSize, row.damage, row.range, row.reloadTime, row.stability, row.zoomLevels};
}
