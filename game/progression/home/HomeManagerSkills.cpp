/*
 * Runs the workbench and the skills it brings. Raising the bench unlocks the skills whose level is
 * reached, and an unlocked skill then rises through the entries of its table cells. Values and
 * prices are texts with one entry per level, cut apart when asked for. The record holds the state
 * of a skill and its row the numbers; rows are found by the skill's name in the type column, or by
 * id where a list starts from saved entries.
 */
#include <algorithm>

#include "game/core/notifications/HomeSkillUnlockAction.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/HomeSkillEntity.h"
#include "game/data/rows/WorkBenchEntity.h"
#include "game/progression/FindBy.h"
#include "game/progression/ItemManager.h"
#include "game/progression/home/HomeManager.h"
#include "game/ui/WindowTexts.h"

namespace {

// Turns the whole numbers of the Income column into the result: a sum of 250 gives 2.5.
constexpr float kIncomeUnit = 0.01f;

const auto& BenchRows() { return ConfigManager::Instance().lstWorkBenchEntity; }

// The level column is text, so it is parsed before levels are compared; as text, "10" would sort
// before "9".
int BenchLevelOf(const WorkBenchEntity& row) { return ParseInt(row.level); }

const HomeSkillEntity* SkillRowOf(HomeSkill skill) {
  return FindBy(ConfigManager::Instance().lstHomeSkillEntity, &HomeSkillEntity::type, NameOf(skill));
}

// Of a cell with one entry for each level, from level 1; empty beyond them.
std::string EntryOfLevel(std::string_view cell, int level) {
  const std::vector<std::string> entries = Split(cell, '/');
  // Levels count from 1 and the entries from 0: in "10/20/30", level 2 is "20".
  return level >= 1 && level <= std::ssize(entries) ? entries[level - 1] : "";
}

// "Coin_2000", whatever stands before it.
HomeManager::SkillPrice ParseSkillPrice(std::string_view text) {
  const std::vector<std::string_view> parts = SplitViews(text, '_');
  // A text with fewer than two parts gives ItemType::None and 0. The last two parts are used, so
  // "Item_Coin_2000" and "Coin_2000" mean the same.
  if (parts.size() < 2) return {};
  return {ItemManager::GetItemType(parts[parts.size() - 2]), ParseInt(parts.back())};
}

}  // namespace

bool HomeManager::WorkBenchIsMaxLevel() const {
  // Looks for a higher level in the table and not for the next number. An empty table therefore
  // counts as the maximum.
  return std::ranges::none_of(BenchRows(), [this](const auto& row) { return BenchLevelOf(row) > workBenchLevel(); });
}

std::vector<std::string> HomeManager::GetUpgradePriceList() const {
  // The price stands on the row of the level being left, not on that of the level being reached.
  const WorkBenchEntity* const row = FindBy(BenchRows(), BenchLevelOf, workBenchLevel());
  if (!row || row->upgradePrice.empty() || WorkBenchIsMaxLevel()) return {};
  return Split(row->upgradePrice, ',');
}

void HomeManager::UpgradeWorkBenchLevel() {
  if (WorkBenchIsMaxLevel()) return;
  ++record.workBenchLevel;
  Store();
  // Must follow the increase, because the check compares with the new level.
  CheckUpgradeUnlockSkill();
}

void HomeManager::CheckUpgradeUnlockSkill() {
  for (const HomeSkill skill : EnumValues<HomeSkill>()) {
    const std::optional<int> level = GetUnlockLevel(skill);
    // Comparing with "at most" also catches skills of lower levels that are still locked. Unlocked
    // ones must be skipped, since UnlockSkill would put them back to level 1.
    if (level && *level <= workBenchLevel() && !CheckSkillUnlock(skill)) UnlockSkill(skill);
  }
}

std::optional<int> HomeManager::GetUnlockLevel(HomeSkill skill) {
  int unlocked = 0;
  for (const WorkBenchEntity& row : BenchRows()) {
    // The nth row that unlocks something belongs to the skill whose enum value is n, counted from
    // 0. If the rows of levels 2, 4 and 5 unlock, the skill with value 1 comes at level 4. The
    // counter moves on unlocking rows alone, so the order of the rows and that of the enum must
    // agree.
    if (row.unlockSkill && unlocked++ == static_cast<int>(skill)) return BenchLevelOf(row);
  }
  return std::nullopt;
}

float HomeManager::GetIncome() const {
  int sum = 0;
  for (const WorkBenchEntity& row : BenchRows()) {
    // Income adds up over the levels reached: with 100 at level 1 and 50 at level 2, a bench at
    // level 2 gives 150 before scaling.
    if (BenchLevelOf(row) <= workBenchLevel()) sum += row.Income;
  }
  return static_cast<float>(sum) * kIncomeUnit;
}

void HomeManager::UnlockSkill(HomeSkill skill) {
  HomeSkillData* const data = FindBy(record.skillDataList, &HomeSkillData::skillName, skill);
  if (!data) return;
  data->unlock = true;
  data->level = 1;
  Store();
  EngineNotifications::RaiseHomeSkillUnlock();
}

void HomeManager::UpgradeLevel(HomeSkill skill) {
  HomeSkillData* const data = FindBy(record.skillDataList, &HomeSkillData::skillName, skill);
  if (!data) return;
  // Saves but raises no notification, unlike UnlockSkill.
  ++data->level;
  Store();
}

int HomeManager::GetSkillMaxLevel(HomeSkill skill) {
  const HomeSkillEntity* const row = SkillRowOf(skill);
  // The data cell has one value for each level, so "5/10/15" means a maximum of 3. Without a row
  // the maximum is 0, and SkillLevelisMax is then true.
  return row ? static_cast<int>(SplitViews(row->data, '/').size()) : 0;
}

HomeSkillData HomeManager::GetSkillData(HomeSkill skill) const {
  const HomeSkillData* const data = FindBy(record.skillDataList, &HomeSkillData::skillName, skill);
  return data ? *data : HomeSkillData{{}, skill};
}

std::vector<HomeSkillData> HomeManager::GetSkillList(bool extra) const {
  std::vector<HomeSkillData> skills;
  for (const HomeSkillData& data : record.skillDataList) {
    // The row is checked first because CheckSkillIsExtra is also false for a missing row, which
    // would put such a skill in the list of ordinary ones.
    if (GetSkillEntityByid(data.id) && CheckSkillIsExtra(data.id) == extra) skills.push_back(data);
  }
  return skills;
}

const HomeSkillEntity* HomeManager::GetSkillEntityByid(std::string_view id) {
  return ConfigManager::Instance().lstHomeSkillEntity.First(id);
}

bool HomeManager::CheckSkillIsExtra(std::string_view id) {
  const HomeSkillEntity* const row = GetSkillEntityByid(id);
  return row && row->extra;
}

std::string HomeManager::GetCurLevelData(HomeSkill skill) const {
  const HomeSkillEntity* const row = SkillRowOf(skill);
  // A locked skill has level 0, which has no entry, so it is read as level 1.
  return row ? EntryOfLevel(row->data, std::max(GetSkillLevel(skill), 1)) : "";
}

float HomeManager::GetSkillValue(HomeSkill skill) const { return ParseFloat(GetCurLevelData(skill)); }

std::string HomeManager::GetSkillName(HomeSkill skill) {
  const HomeSkillEntity* const row = SkillRowOf(skill);
  return row ? WindowTexts::GetLanguageStr(row->name) : "";
}

std::string HomeManager::GetSkillDesc(HomeSkill skill) const {
  const HomeSkillEntity* const row = SkillRowOf(skill);
  if (!row) return "";
  const std::string desc = WindowTexts::GetLanguageStr(row->desc);
  // The value of the present level goes into the {0} of the text; a text without that mark gives
  // the skill's name.
  return Contains(desc, "{0}") ? Format(desc, GetSkillValue(skill)) : GetSkillName(skill);
}

std::optional<std::array<HomeManager::SkillPrice, 2>> HomeManager::GetNormalSkillPrice(HomeSkill skill) const {
  const HomeSkillEntity* const row = SkillRowOf(skill);
  if (!row || !CheckSkillUnlock(skill) || SkillLevelisMax(skill)) return std::nullopt;
  const int level = GetSkillLevel(skill);
  // The entry of the present level is the price of leaving it: at level 2 the second entry of both
  // columns pays for level 3.
  return std::array{ParseSkillPrice(EntryOfLevel(row->upgradePrice, level)),
                    ParseSkillPrice(EntryOfLevel(row->upgradePrice2, level))};
}

HomeManager::SkillPrice HomeManager::GetUnlockPrice(HomeSkill skill) {
  const HomeSkillEntity* const row = SkillRowOf(skill);
  return row ? ParseSkillPrice(row->unlockPrice) : SkillPrice();
}
