/*
 * Follows the extra missions, whose rows borrow pass, title and reward from a campaign mission or
 * a racing track. The row's type decides which manager or table is asked, with `missionId` as the
 * key. The record adds only flags for each row and one for the free car. `Load` has to run before
 * flags are set, since it creates the entries that `SetFlag` looks for.
 */
#include "game/progression/campaign/ExMissionMgr.h"

#include <algorithm>

#include "game/core/GameUtil.h"
#include "game/core/TestNeed.h"
#include "game/data/ConfigManager.h"
#include "game/data/SaveManager.h"
#include "game/data/rows/ExMissionEntity.h"
#include "game/data/rows/MissionEntity.h"
#include "game/data/rows/RacingEntity.h"
#include "game/progression/FindBy.h"
#include "game/progression/ItemManager.h"
#include "game/progression/campaign/MissionId.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/modes/RacingMgr.h"
#include "game/ui/FairyUIBase.h"

namespace {

constexpr std::string_view kFreeVehicleTaskId = "Task_01_09";

const auto& ExtraRows() { return ConfigManager::Instance().lstExMissionEntity; }

// What a row points at. At most one of the two is there.
const MissionEntity* MissionOfExtra(const ExMissionEntity& row) {
  // A row whose type isn't known compares unequal here and in `TrackOfExtra`, so both give null.
  const bool isMain = ExMissionMgr::GetCurMissionype(row) == MissionType::Main;
  return isMain ? ConfigManager::Instance().GetMissionEntity(row.missionId) : nullptr;
}

const RacingEntity* TrackOfExtra(const ExMissionEntity& row) {
  const bool isRace = ExMissionMgr::GetCurMissionype(row) == MissionType::Racing;
  return isRace ? ConfigManager::Instance().GetRacingEntity(row.missionId) : nullptr;
}

GetRewardItem RewardOfExtra(const ExMissionEntity& row) {
  if (const RacingEntity* const track = TrackOfExtra(row)) return ItemManager::AnalysisCode(track->rewardCode);
  const MissionEntity* const mission = MissionOfExtra(row);
  if (!mission) return {};
  std::vector<std::string> typeAndAmount = Split(mission->rewards, ',');
  // Makes sure that both fields exist even if the text has no comma, and drops anything after the
  // second.
  typeAndAmount.resize(2);
  return {.id = typeAndAmount[0], .getCount = GameUtil::ToInt(typeAndAmount[1])};
}

}  // namespace

void ExMissionMgr::Load(std::optional<ExMissionDatas> stored) {
  if (stored) record = std::move(*stored);
  // Fresh entries go behind the stored ones, so that keeping the first of each id preserves the
  // stored flags. If A is stored as passed and the table has A and B, A stays passed and B starts
  // with both flags unset.
  for (const Row& row : ExtraRows()) record.exDatalist.push_back({.id = row.id});
  KeepFirstOfEach(record.exDatalist, &ExMissionData::id);
  if (!ExtraRows().empty()) SaveManager::Instance().Save(*this);
}

bool ExMissionMgr::CheckLevelPass(const Row& row) {
  const std::optional<MissionType> type = GetCurMissionype(row);
  if (type == MissionType::Racing) return RacingMgr::Instance().CheckPass(row.missionId);
  return type == MissionType::Main && MissionsManager::Instance().CheckMissionPass(row.missionId);
}

bool ExMissionMgr::CheckTheFirstExIsPass() {
  // The check for an empty table must come before the first row is read.
  return TestNeed::Instance().testLevel || (!ExtraRows().empty() && CheckLevelPass(*ExtraRows().begin()));
}

// The neighbour is taken from the whole table, so a chapter's first row depends on the last row of
// the chapter before. The first row of all has to be ruled out before stepping back.
bool ExMissionMgr::CheckLevelPassLast(const Row& row) {
  const auto found = std::ranges::find(ExtraRows(), row.id, &Row::id);
  return found != ExtraRows().end() && found != ExtraRows().begin() && CheckLevelPass(*std::prev(found));
}

bool ExMissionMgr::CheckTheNineCarGet() {
  const Row* const row = ConfigManager::Instance().GetExMissionEntity(kFreeVehicleTaskId);
  return row && CheckLevelPass(*row);
}

// Stops at the last place even if that row is passed: of three rows, two passed or all three both
// give 2. An empty list gives 0 as well, so check for rows before using the result as an index.
int ExMissionMgr::GetNowChapterLevel(std::span<const Row* const> rows) {
  int place = 0;
  while (place + 1 < std::ssize(rows) && CheckLevelPass(*rows[place])) ++place;
  return place;
}

int ExMissionMgr::GetPlayerNowInChapter() {
  int chapter = 0;
  for (const Row& row : ExtraRows()) {
    // Set before the check, so that the row that ends the loop still gives its chapter. With all
    // passed the last row's chapter remains, and with no rows 0.
    chapter = MissionId::Parse(row.id).chapter;
    if (!CheckLevelPass(row)) break;
  }
  return chapter;
}

void ExMissionMgr::SetLevelPass(const Row& row) { SetFlag(row, &ExMissionData::pass); }

bool ExMissionMgr::CheckLevlAniShow(const Row& row) const {
  const ExMissionData* const flags = FindBy(record.exDatalist, &ExMissionData::id, row.id);
  return flags && flags->showani;
}

void ExMissionMgr::SetLevelAniPass(const Row& row) { SetFlag(row, &ExMissionData::showani); }

// Sets whichever flag the caller points at and saves at once. A row without an entry changes
// nothing and causes no save.
void ExMissionMgr::SetFlag(const Row& row, bool ExMissionData::*flag) {
  ExMissionData* const flags = FindBy(record.exDatalist, &ExMissionData::id, row.id);
  if (!flags) return;
  flags->*flag = true;
  SaveManager::Instance().Save(*this);
}

void ExMissionMgr::SaveFreeCarGet() {
  record.FreeCarGet = true;
  SaveManager::Instance().Save(*this);
}

// Keeps the table's order, on which `GetNowChapterLevel` relies. The pointers lead into the table
// itself.
std::vector<const ExMissionEntity*> ExMissionMgr::GetExChapterList(int chapter) {
  std::vector<const Row*> rows;
  for (const Row& row : ExtraRows()) {
    if (MissionId::Parse(row.id).chapter == chapter) rows.push_back(&row);
  }
  return rows;
}

bool ExMissionMgr::CheckMissionIsEXmission(int chapter, int level) {
  const MissionEntity* const mission = ConfigManager::Instance().GetMissionEntity(chapter, level);
  return mission && FindBy(ExtraRows(), &Row::missionId, mission->id);
}

std::optional<MissionType> ExMissionMgr::GetCurMissionype(const Row& row) {
  return EnumFromName<MissionType>(row.missionType);
}

int ExMissionMgr::GetEntityReward(const Row& row) { return RewardOfExtra(row).getCount; }

// Only coins and tokens have an icon here; any other reward gives an empty string.
std::string ExMissionMgr::GetEntityIcon(const Row& row) {
  switch (ItemManager::GetItemType(RewardOfExtra(row).id)) {
    case ItemType::Coin: return "ui://ixnu9pqkbfrf1si4okx";
    case ItemType::Token: return "ui://ixnu9pqkbfrf1si4okz";
    default: return {};
  }
}

std::string ExMissionMgr::GetEXmissionTitle(const Row& row) {
  if (const RacingEntity* const track = TrackOfExtra(row)) return FairyUIBase::TranslateText(track->name);
  const MissionEntity* const mission = MissionOfExtra(row);
  // A campaign mission has its title under a key made from its `level` text, while a track brings
  // its own in `name`.
  return mission ? FairyUIBase::TranslateText(mission->level + "_name") : "";
}
