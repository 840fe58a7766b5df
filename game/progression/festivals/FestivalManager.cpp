/*
 * Tracks the autumn event day by day in a saved record, and draws the rewards and scares of photo
 * missions. GetRewardTime is the index of the present day; SetTaskComplete marks that day as won,
 * and GetHallReward marks its gift as claimed and grants it. CheckRefresh moves the index on or
 * starts a new round, judging by LastGetTime, the time of the last win. The two flag lists must be
 * at least as long as the gift list, which Load sees to.
 */
#include "game/progression/festivals/FestivalManager.h"

#include <algorithm>
#include <numeric>
#include <ranges>

#include "engine/base/Random.h"
#include "game/core/TimeMgr.h"
#include "game/core/notifications/HalloweenRefresh.h"
#include "game/data/SaveManager.h"
#include "game/progression/ItemManager.h"
#include "game/progression/RewardCode.h"

namespace {

bool IsSet(const Flags& days, int day) { return day >= 0 && day < std::ssize(days) && days[day]; }

// When the present or last autumn began, as far as pumpkins are concerned.
DateTime LastAutumn(DateTime now) {
  constexpr int kOctober = 10;
  const DateTime thisYears(now.Year(), kOctober, 1);
  // In May 2023 this gives 1 October 2022; in November 2023 it gives 1 October 2023.
  return now < thisYears ? thisYears.AddMonths(-12) : thisYears;
}

bool IsNewDaySince(DateTime then) { return TimeMgr::ContrastTwoDateTime(TimeMgr::Instance().NowTime(), then); }

}  // namespace

void FestivalManager::Load(std::optional<FestivalDatas> stored) {
  record = stored.value_or(FestivalDatas());
  // The list of gifts may have grown since the record was stored.
  for (Flags* const days : {&record.HalloTaskCompletelist, &record.halloRewardGetlist}) {
    // The maximum keeps the lists from shrinking when there are fewer gifts than before, so stored
    // days aren't cut off.
    days->resize(std::max(days->size(), HallweenGiftList.size()));
  }
  if (stored) return;
  record.LastGetTime = TimeMgr::Instance().NowTime();
  SaveManager::Instance().Save(*this);
}

TimeSpan FestivalManager::GetHalloGiftEndTime() { return DateTime(2021, 11, 30) - TimeMgr::Instance().NowTime(); }

TimeSpan FestivalManager::GetChristmasEndTime() { return DateTime(2022, 1, 10) - TimeMgr::Instance().NowTime(); }

// ---- Autumn's days

bool FestivalManager::IsTaskComplete(int day) const { return IsSet(record.HalloTaskCompletelist, day); }

bool FestivalManager::IsClaimed(int day) const { return IsSet(record.halloRewardGetlist, day); }

bool FestivalManager::HasGiftToClaim() const {
  return std::ranges::any_of(std::views::iota(0, DayCount()), [this](int day) { return CanClaim(day); });
}

bool FestivalManager::AllTaskIsNotOver() const {
  return std::ranges::all_of(std::views::iota(0, DayCount()),
                             [this](int day) { return IsTaskComplete(day) && IsClaimed(day); });
}

void FestivalManager::CheckRefresh() {
  const DateTime now = TimeMgr::Instance().NowTime();
  // Left in the future, the date would keep the next day from beginning until the clock had caught
  // up with it.
  if (record.LastGetTime > now.AddDays(1)) record.LastGetTime = now;  // the clock was ahead
  if (AllTaskIsNotOver() && record.LastGetTime < LastAutumn(now)) return BeginRound();
  if (IsNewDaySince(record.LastGetTime)) TestAddDay();
}

void FestivalManager::BeginRound() {
  record.HalloTaskCompletelist.assign(DayCount(), false);
  record.halloRewardGetlist.assign(DayCount(), false);
  record.GetRewardTime = 0;
  SaveManager::Instance().Save(*this);
}

void FestivalManager::TestAddDay() {
  // Goes one step at most, however many days have passed, and none while the present day's task is
  // open. With 5 gifts the index stops at 4.
  if (!GetNowDayTaskComplete() || record.GetRewardTime >= DayCount() - 1) return;
  ++record.GetRewardTime;
  SaveManager::Instance().Save(*this);
}

void FestivalManager::SetTaskComplete() {
  // Midnight may have passed since the home screen asked, and the win belongs to the new day.
  CheckRefresh();
  if (record.GetRewardTime < 0 || record.GetRewardTime >= DayCount()) return;
  record.HalloTaskCompletelist[record.GetRewardTime] = true;
  // Stamped after CheckRefresh, which needs the time of the previous win to see that a day or an
  // autumn has passed.
  record.LastGetTime = TimeMgr::Instance().NowTime();
  SaveManager::Instance().Save(*this);
  EngineNotifications::RaiseHalloweenRefresh();
}

void FestivalManager::GetHallReward(int day, const Callback& action) {
  if (day < 0 || day >= DayCount()) return;
  // Marked before the grant, so CanClaim is already false for this day when `action` runs.
  record.halloRewardGetlist[day] = true;
  SaveManager::Instance().Save(*this);
  GetReward(HallweenGiftList[day]);
  if (action) action();
}

void FestivalManager::GetReward(const FestivalGift& gift, Callback closeAction) {
  ItemManager::Instance().AddAllReward(gift.rewardCode, Popup::Yes, std::move(closeAction));
}

void FestivalManager::SaveTodayJoinHall() {
  record.joinhallTime = TimeMgr::Instance().NowTime();
  record.TodayJoinHall = true;
  SaveManager::Instance().Save(*this);
}

void FestivalManager::CheckJoinHallTime() {
  if (!record.TodayJoinHall || !IsNewDaySince(record.joinhallTime)) return;
  record.TodayJoinHall = false;
  SaveManager::Instance().Save(*this);
}

// ---- Photo missions

FestivalManager::Callback FestivalManager::GetPhotoFirstReward(bool isfirst) const {
  // `isfirst` skips the draw. With weights of 30 and 70, a draw of 29 gives the luxury box and one
  // of 30 the airdrop box.
  const bool isLuxury =
      isfirst || Random().Range(0, photoFirstRewardLuxxPro + photoFirstRewardNormalPro) < photoFirstRewardLuxxPro;
  const ItemType box = isLuxury ? ItemType::LuxuryBox : ItemType::AirdropBox;
  return ItemManager::Instance().AddHiddenReward(RewardCode::Write(RewardCode::OfItem(box, 1)));
}

int FestivalManager::GetHalloPlayAni() const {
  int drawn = Random().Range(0, std::reduce(halloScareProlist.begin(), halloScareProlist.end()));
  for (int index = 0; index < std::ssize(halloScareProlist); ++index) {
    // Takes off weights until the draw falls below zero: with 50, 30 and 20, a draw of 60 goes to
    // 10, then to -20, which picks index 1.
    drawn -= halloScareProlist[index];
    if (drawn < 0) return index;
  }
  return 0;
}
