/*
 * Keeps the points, end time and claims of the running pass season in one saved record, and works
 * out from the level table what can be claimed. RewardsOf splits a table row into single rewards,
 * Claimable filters them, and TakeClaimable marks them and hands over their codes for granting.
 * CheckGamePassTimeEnd runs on the server time notification and, once the season is over, pays out
 * before the record is replaced. The table has to list its levels in rising order, since its last
 * row stands for the top.
 */
#include "game/progression/daily/PermitManager.h"

#include <algorithm>

#include "game/core/TimeMgr.h"
#include "game/core/notifications/GotServerTime.h"
#include "game/core/notifications/Setpoint.h"
#include "game/data/ConfigManager.h"
#include "game/data/SaveManager.h"
#include "game/data/rows/PermitEntity.h"
#include "game/progression/ItemManager.h"
#include "game/progression/TaskMgr.h"
#include "game/progression/WeekTaskMgr.h"
#include "game/progression/daily/LateRewards.h"

namespace {

constexpr int kSeasonDays = 30;

TimeSpan SeasonLength() { return TimeSpan::FromDays(kSeasonDays); }

// Gives a pointer to the member of PermitData that holds this reward's claim, so that IsClaimed
// and Mark use the same flag. `isdouble` counts only for special rewards.
bool PermitData::*FlagOf(const PermitReward& reward) {
  if (reward.type == PermitType::Normal) return &PermitData::normalGet;
  return reward.isdouble ? &PermitData::specialGet_two : &PermitData::specialGet;
}

}  // namespace

void PermitManager::OnCreate() { EngineNotifications::GotServerTime.Add(this, &PermitManager::CheckGamePassTimeEnd); }

void PermitManager::Load(std::optional<PermitDatas> stored) {
  if (!stored) return BeginSeason();
  record = std::move(*stored);
  // A stored record may lack levels that the table has now, and Mark does nothing for a level
  // without an entry.
  AddMissingLevels();
  SaveManager::Instance().Save(*this);
}

void PermitManager::SetPoint(int add) {
  // Raised before the total changes, so a listener that runs inside the call still reads the old
  // Point().
  EngineNotifications::RaiseSetPoint(add);
  record.point += add;
  SaveManager::Instance().Save(*this);
}

void PermitManager::Unlock() {
  record.unlock = true;
  SaveManager::Instance().Save(*this);
}

// Below the top only whole hundreds count: 250 points give level 2, and GetNextPoint gives 300. At
// the top the table's last row decides instead.
int PermitManager::GetNowLevel() const { return !IsAtTop() ? record.point / kPointsPerLevel : GetMaxLevel(); }

int PermitManager::GetNextPoint() const { return !IsAtTop() ? (GetNowLevel() + 1) * kPointsPerLevel : GetMaxPoint(); }

int PermitManager::GetMaxLevel() { return GetPassRewardList().empty() ? 0 : ParseInt(GetPassRewardList().back().id); }

int PermitManager::GetMaxPoint() { return GetPassRewardList().empty() ? 0 : GetPassRewardList().back().point; }

const std::vector<PermitEntity>& PermitManager::GetPassRewardList() {
  return ConfigManager::Instance().lstPermitEntity.GetList();
}

std::vector<PermitReward> PermitManager::RewardsOf(const PermitEntity& level) {
  // "a,b" gives a as the first special reward and b as the double one; a third code would be
  // ignored. Each reward points at the given row, so the row must outlive it.
  const std::vector<std::string> special = Split(level.specialReward, ',');
  std::vector<PermitReward> rewards{{&level, PermitType::Normal, false, level.normalReward},
                                    {&level, PermitType::Special, false, special[0]}};
  if (special.size() > 1) rewards.push_back({&level, PermitType::Special, true, special[1]});
  std::erase_if(rewards, [](const PermitReward& reward) { return reward.code.empty(); });
  return rewards;
}

bool PermitManager::IsReached(const PermitEntity& level) const { return record.point >= level.point; }

bool PermitManager::IsClaimed(const PermitReward& reward) const {
  if (ItemManager::Instance().WithoutOwned(reward.code).empty()) return true;
  const auto claims = std::ranges::find(record.permitDataList, reward.level->id, &PermitData::id);
  return claims != record.permitDataList.end() && (*claims).*FlagOf(reward);
}

void PermitManager::RewardCollect(const PermitReward& reward) {
  Mark(reward);
  SaveManager::Instance().Save(*this);
}

void PermitManager::CollectAllReward() { ItemManager::Instance().AddCollectReward(TakeClaimable()); }

bool PermitManager::DayHaveCanGet() const {
  return !IsAtTop() && std::ranges::any_of(TaskMgr::Instance().GetDailyTaskDatas().taskDataList,
                                           [](const TaskData& task) { return task.IsComplete() && !task.collectd; });
}

bool PermitManager::WeekHaveCanGet() const {
  if (IsAtTop()) return false;
  for (const WeekTaskData& task : WeekTaskMgr::Instance().GetWeekTaskDatas().weekTaskDataList) {
    // Each tier has its own target: with `times` at 5 and targets of 3 and 10, only the first tier
    // can be waiting.
    for (const TaskStatus& tier : task.taskStatusList) {
      if (task.times >= tier.target && !tier.collectd) return true;
    }
  }
  return false;
}

void PermitManager::CheckGamePassTimeEnd() {
  const TimeMgr& clock = TimeMgr::Instance();
  if (clock.RestartIfTooLong(record.endTime, SeasonLength())) SaveManager::Instance().Save(*this);
  if (clock.Until(record.endTime) > TimeSpan()) return;
  // This order matters: BeginSeason overwrites the points, the unlock and the claims that the
  // payout still needs.
  PayOutSeason();
  BeginSeason();
}

void PermitManager::PayOutSeason() {
  // The tasks that wait were done in this season, and the gold track opens to whoever looks at the pass.
  record.point += TaskMgr::Instance().CollectAll() + WeekTaskMgr::Instance().CollectAll();
  record.unlock = true;
  // Points and unlock have to be set by now, because Claimable reads both.
  LateRewards::Instance().Pay(TakeClaimable());
}

void PermitManager::BeginSeason() {
  record = PermitDatas();
  record.endTime = TimeMgr::Instance().UtcNow() + SeasonLength();
  AddMissingLevels();
  SaveManager::Instance().Save(*this);
}

void PermitManager::AddMissingLevels() {
  for (const PermitEntity& level : GetPassRewardList()) {
    if (std::ranges::count(record.permitDataList, level.id, &PermitData::id) == 0) {
      record.permitDataList.push_back({.id = level.id});
    }
  }
}

std::vector<PermitReward> PermitManager::Claimable() const {
  std::vector<PermitReward> claimable;
  for (const PermitEntity& level : GetPassRewardList()) {
    if (!IsReached(level)) continue;
    for (const PermitReward& reward : RewardsOf(level)) {
      if (!IsClaimed(reward) && (reward.type == PermitType::Normal || record.unlock)) claimable.push_back(reward);
    }
  }
  return claimable;
}

std::vector<std::string> PermitManager::TakeClaimable() {
  std::vector<std::string> codes;
  // Claimable returns a list of its own, so marking doesn't disturb the loop.
  for (const PermitReward& reward : Claimable()) {
    Mark(reward);
    codes.push_back(reward.code);
  }
  SaveManager::Instance().Save(*this);
  return codes;
}

void PermitManager::Mark(const PermitReward& reward) {
  const auto claims = std::ranges::find(record.permitDataList, reward.level->id, &PermitData::id);
  if (claims != record.permitDataList.end()) (*claims).*FlagOf(reward) = true;
}
