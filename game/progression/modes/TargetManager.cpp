/*
 * Counts the day's wins at target practice and derives from them both the plays that are left and
 * the range whose turn it is. One record holds the counters: `CountPlay` raises them, `Left` and
 * `CurrentRange` read them, and `BeginDay` replaces them when a server time brings another day.
 * Both writers save at once. Best times are kept apart from the record, through `UPlayerUtils`,
 * and so outlast the day.
 */
#include "game/progression/modes/TargetManager.h"

#include <algorithm>

#include "game/core/ConstsHelper.h"
#include "game/core/GameUtil.h"
#include "game/core/TimeMgr.h"
#include "game/core/notifications/GotServerTime.h"
#include "game/data/ConfigManager.h"
#include "game/data/SaveManager.h"
#include "game/data/rows/TargetEntity.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/sdk/QZSDKManager.h"
#include "game/sdk/UPlayerUtils.h"

namespace {

std::string BestTimeKey(std::string_view rangeId) { return Format("Target_Best_Time_{0}", rangeId); }

}  // namespace

void TargetManager::OnCreate() { EngineNotifications::GotServerTime.Add(this, &TargetManager::GotServerTimeCallback); }

void TargetManager::Load(std::optional<TargetSaveData> stored) {
  if (stored) {
    record = *stored;
  } else {
    BeginDay();
  }
}

PlaysLeft TargetManager::Left() const {
  // Should the allowance be lower than what was used, say 2 against 3, the difference is -1. The
  // floor of 0 keeps that from eating up the extra play.
  const int regular = std::max(QZSDKManager::Instance().targetFreeTime - record.targetCount, 0);
  return {.free = regular + std::max(ConstsHelper::HD_TargetCount - record.targetCount_Extra, 0),
          .forVideo = std::max(ConstsHelper::HD_TargetCount_AD - record.targetCount_AD, 0)};
}

void TargetManager::CountPlay() {
  // A win uses up the free plays first, then the extra ones, then those for a video. With all
  // three spent nothing is counted or saved.
  if (record.targetCount < QZSDKManager::Instance().targetFreeTime) {
    ++record.targetCount;
  } else if (record.targetCount_Extra < ConstsHelper::HD_TargetCount) {
    ++record.targetCount_Extra;
  } else if (record.targetCount_AD < ConstsHelper::HD_TargetCount_AD) {
    ++record.targetCount_AD;
  } else {
    return;
  }
  SaveManager::Instance().Save(*this);
}

const TargetEntity* TargetManager::CurrentRange() const {
  const auto& ranges = ConfigManager::Instance().lstTargetEntity;
  if (ranges.empty()) return nullptr;
  const int chapter = CampaignRoute::FarthestChapter();
  const auto open = std::ranges::count_if(ranges, [chapter](const TargetEntity& row) { return row.region <= chapter; });
  const int wins = record.targetCount + record.targetCount_Extra + record.targetCount_AD;
  // The modulo picks among the first `open` rows, so the table must list its ranges by rising
  // region. Day 33 with 2 wins and 4 open ranges gives 35 % 4 = 3, the fourth row. The day is the
  // record's, not the clock's, so the range changes only with a win or with `BeginDay`.
  return &ranges[open == 0 ? 0 : (record.firstLoginTimeForDay.DayOfYear() + wins) % open];
}

int TargetManager::BestTime(std::string_view rangeId) { return UPlayerUtils::GetInt(BestTimeKey(rangeId)); }

bool TargetManager::RegisterTime(std::string_view rangeId, int seconds) {
  return UPlayerUtils::SaveBest(BestTimeKey(rangeId), seconds);
}

std::vector<std::string> TargetManager::GetScenesName() {
  return GameUtil::Distinct(ConfigManager::Instance().lstTargetEntity, &TargetEntity::scene);
}

void TargetManager::GotServerTimeCallback() {
  if (TimeMgr::ContrastTwoDateTime(TimeMgr::Instance().NowTime(), record.firstLoginTimeForDay)) BeginDay();
}

void TargetManager::BeginDay() {
  // The counters are not named here and so start again at 0.
  record = {.firstLoginTimeForDay = TimeMgr::Instance().NowTime()};
  SaveManager::Instance().Save(*this);
}
