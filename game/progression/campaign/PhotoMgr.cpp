/*
 * Keeps a list of photo missions in one saved record and replaces it when the server's clock shows
 * another date. `Load` restores the record, or begins the first list if there is none. Later lists
 * start from `GotServerTimeCallback`, which calls `BeginList` to count the day up, fill the list
 * from a preset or a random draw, and save. `RegisterPass` marks missions in that list. Best
 * scores and prints are stored apart, under keys of their own in `UPlayerUtils`, so a new list
 * leaves them alone.
 */
#include "game/progression/campaign/PhotoMgr.h"

#include <algorithm>
#include <ranges>
#include <utility>

#include "engine/base/Log.h"
#include "engine/render/Texture.h"
#include "game/core/ConstsHelper.h"
#include "game/core/GameUtil.h"
#include "game/core/TimeMgr.h"
#include "game/core/notifications/GotServerTime.h"
#include "game/data/ConfigManager.h"
#include "game/data/SaveManager.h"
#include "game/data/rows/MissionEntity.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/sdk/UPlayerUtils.h"

namespace {

// Dates are compared as text with the stored `updateTime`. Under another format the stored date
// would no longer match, and the same day would bring a second list.
constexpr char kListDateFormat[] = "yyyy-MM-dd";

std::string BestScoreKey(std::string_view missionId) { return Format("Photo_Best_Score_{0}", missionId); }
std::string BestPrintKey(std::string_view missionId) { return Format("Photo_Best_Print_{0}", missionId); }

}  // namespace

void PhotoMgr::OnCreate() { EngineNotifications::GotServerTime.Add(this, &PhotoMgr::GotServerTimeCallback); }

void PhotoMgr::Load(std::optional<PhotoDatas> stored) {
  if (!stored) return BeginList(DateTime::Now().ToString(kListDateFormat));
  // The next signal of the clock brings a list in place of a broken one.
  if (stored->updateTime.value_or("").empty() || stored->lstPhotoData.empty()) return;
  record = std::move(*stored);
  // The list is moved out first, so that `AddToList` can rebuild it with one entry for each
  // mission, the first. Left in place, each entry would find itself there and duplicates would
  // stay.
  for (const PhotoData& mission : std::exchange(record.lstPhotoData, {})) AddToList(mission);
}

bool PhotoMgr::CheckPass(std::string_view missionId) const {
  const auto mission = std::ranges::find(record.lstPhotoData, missionId, &PhotoData::missionId);
  return mission != record.lstPhotoData.end() && mission->pass;
}

void PhotoMgr::RegisterPass(std::string_view missionId) {
  const auto mission = std::ranges::find(record.lstPhotoData, missionId, &PhotoData::missionId);
  if (mission == record.lstPhotoData.end()) return;
  mission->pass = true;
  // `BeginList` clears the day's list but not `everPassed`, so a mission can come back on a later
  // day. The check keeps its id from being added twice.
  if (!WasEverPassed(missionId)) record.everPassed.emplace_back(missionId);
  SaveManager::Instance().Save(*this);
}

bool PhotoMgr::WasEverPassed(std::string_view missionId) const {
  return std::ranges::count(record.everPassed, missionId) > 0;
}

// An empty list counts as finished, since `all_of` is true when there is nothing to test.
bool PhotoMgr::CheckTodayGhostTaskOver() const { return std::ranges::all_of(record.lstPhotoData, &PhotoData::pass); }

void PhotoMgr::RegisterPassTimes() {
  ++record.passTimes;
  SaveManager::Instance().Save(*this);
}

int PhotoMgr::BestScore(std::string_view missionId) { return UPlayerUtils::GetInt(BestScoreKey(missionId)); }

std::shared_ptr<Texture> PhotoMgr::BestPrint(std::string_view missionId) {
  std::optional<Image> print = Image::FromFile(UPlayerUtils::GetString(BestPrintKey(missionId)));
  return print ? Texture::FromImage(std::move(*print)) : nullptr;
}

void PhotoMgr::KeepPrint(std::string_view missionId, int score, const Image& print) {
  // The print is written only when `SaveBest` reports success for the score, which keeps the
  // stored picture and the stored score a pair.
  if (UPlayerUtils::SaveBest(BestScoreKey(missionId), score)) {
    UPlayerUtils::Save(BestPrintKey(missionId), print.ToPng());
  }
}

// The result is a whole number: any fraction left by the ratio is dropped.
int PhotoMgr::GetReward() { return MissionsManager::Instance().GetDynamicReward() / ConstsHelper::PHOTO_AWARD_RATIO; }

void PhotoMgr::RegisterTouristComplete() {
  // `exchange` hands back the old flag, so only the first call saves. The flag also matters to
  // `GotServerTimeCallback`, which holds back new lists until it is set.
  if (!std::exchange(record.tourist, true)) SaveManager::Instance().Save(*this);
}

void PhotoMgr::RegisterTouristComplete2() {
  record.tourist2 = true;
  SaveManager::Instance().Save(*this);
}

void PhotoMgr::GotServerTimeCallback() {
  Log::Info("PhotoMgr GotServerTimeCallback.");
  const std::string today = TimeMgr::Instance().NowTime().ToString(kListDateFormat);
  // Day 0 means that no list was ever begun, as after `Load` refused a record. On day 1 with
  // `tourist` unset the list stays, whatever the date; once it is set, a differing date begins day
  // 2. The test is for a different date, not a later one.
  if ((record.day == 0 || record.tourist) && today != record.updateTime) BeginList(today);
  Log::Info("Prote Mgr GotServerTimeCallback:day___{0}updateTime___{1}pool___{2}", record.day,
            record.updateTime.value_or(""), record.lstPhotoData.size());
}

void PhotoMgr::BeginList(std::string date) {
  record.updateTime = std::move(date);
  // Must come before `InitPhotoDataList`, which looks for the preset of `record.day`: the very
  // first list asks for day 1, not day 0.
  ++record.day;
  record.lstPhotoData.clear();
  for (const std::string& id : InitPhotoDataList()) AddToList({id});
  SaveManager::Instance().Save(*this);
}

std::vector<std::string> PhotoMgr::InitPhotoDataList() const {
  const auto preset = std::ranges::find(presetList, record.day, &Preset::day);
  // A preset is used whole and in its own order; `PHOTO_LEVEL_NUM_DAILY` limits only the drawn
  // lists.
  if (preset != presetList.end()) return preset->missionIDList;

  const std::vector<const MissionEntity*> rows = GameUtil::Shuffle(ConfigManager::Instance().GetMissionPhoto());
  std::vector<std::string> ids;
  // `take` stops at the end of the rows, so a table with fewer photo missions than the daily
  // number gives a shorter list.
  for (const MissionEntity* row : rows | std::views::take(ConstsHelper::PHOTO_LEVEL_NUM_DAILY)) ids.push_back(row->id);
  return ids;
}

void PhotoMgr::AddToList(const PhotoData& mission) {
  if (std::ranges::count(record.lstPhotoData, mission.missionId, &PhotoData::missionId) == 0) {
    record.lstPhotoData.push_back(mission);
  }
}
