/*
 * Keeps time as an anchor, `serverTime`, plus the real time that has passed since it was taken.
 * Until the anchor is settled, each frame either settles it from the device, when offline, or
 * counts down to a request, whose answer arrives in `GetServerTime`. Both ways end in `Announce`,
 * which moves the anchor and then tells the managers. The calendar functions compare local days,
 * while the waits are counted in universal time.
 */
#include "game/core/TimeMgr.h"

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "game/core/DebugUtil.h"
#include "game/core/LoadingSceneManager.h"
#include "game/core/notifications/GotServerTime.h"
#include "game/sdk/UPelduro.h"
#include "game/sdk/UPlayerUtils.h"
#include "game/sdk/USDKUtils.h"

namespace {

constexpr std::string_view kTodayKey = "TodayDate";
constexpr int kDaysInWeek = 7;

}  // namespace

void TimeMgr::OnCreate() { serverTime = DateTime::UtcNow(); }

void TimeMgr::OnStart() { USDKUtils::UListeners::OnGotPackageListData.Add(this, &TimeMgr::GetServerTime); }

void TimeMgr::OnFrame() {
  if (!isServerTime) return RequestServerDatas();
  // A game that is left open begins its days too, but never under a running mission.
  const bool showsMenus = LoadingSceneManager::Instance().loadType == SceneLoadType::Ui;
  // `Announce` moves the anchor into the new day, so the two dates agree again and each midnight
  // is announced once. A midnight that passes during a mission is noticed on the first frame back
  // in the menus.
  if (showsMenus && !CheckSameDate(serverTime.ToLocalTime(), NowTime())) Announce(UtcNow());
}

DateTime TimeMgr::NowTime() const { return UtcNow().ToLocalTime(); }

// An anchor of 12:00:00 taken at real time 40 gives 12:01:00 at real time 100.
DateTime TimeMgr::UtcNow() const { return serverTime.AddSeconds(Time().RealTime() - startUpDelayTime); }

void TimeMgr::SetNowTime(DateTime time) {
  serverTime = time.ToUniversalTime();
  startUpDelayTime = Time().RealTime();
  // Set whatever the source of the time, so the device's time also ends the requests from
  // `OnFrame`.
  isServerTime = true;
}

void TimeMgr::RequestServerDatas() {
  if (!USDKUtils::UCommon::IsHaveInternet()) {
    Log::Info("No Internet,Use local time.");
    Announce(DateTime::UtcNow());
    return;
  }
  // The interval starts full: the first request leaves after ten seconds online, and others follow
  // every ten until the clock is settled.
  requestInterval -= Time().Delta();
  if (requestInterval <= 0) {
    requestInterval = kRequestSeconds;
    // The reply's text stays out of the log: it is not ours to show.
    UPelduro::getPackageListData(
        [](const std::string& reply) { DebugUtil::Log("getPackageListData:{0} bytes", reply.size()); });
  }
}

void TimeMgr::GetServerTime() {
  Log::Info("获取服务器数据回调");
  if (useLocalTime) {
    Log::Info("Use local time.");
    Announce(DateTime::UtcNow());
    return;
  }
  const bool online = USDKUtils::UCommon::IsHaveInternet();
  Log::Info("Is have internet:{0}", online ? "True" : "False");
  if (!online) return;
  const std::string text = USDKUtils::UServerData::GetServerParamS("datetimes", "null");
  Log::Info("timeStr:{0}", text);
  DateTime time = DateTime::UtcNow();
  if (!FromText(text, time)) Log::Info("timeStr null.");
  Announce(time);
}

void TimeMgr::Announce(DateTime time) {
  // The clock comes first, so that whoever hears the notification already reads the new time.
  SetNowTime(time);
  EngineNotifications::RaiseGotServerTime();
}

const std::string& TimeMgr::TodayDate() {
  if (todayDate.empty()) todayDate = UPlayerUtils::GetString(kTodayKey);
  return todayDate;
}

void TimeMgr::SetTodayDate(std::string date) {
  todayDate = std::move(date);
  UPlayerUtils::Save(kTodayKey, todayDate);
}

// Midnight is a local one, but `Until` subtracts in universal time, so a change to or from summer
// time before it is counted in.
TimeSpan TimeMgr::UntilMidnight() const { return Until(NowTime().Date().AddDays(1)); }

void TimeMgr::GetNowLastTime(int& days, int& hours) const {
  const TimeSpan left = UntilMidnight();
  days = left.Days();
  hours = left.Hours();
}

void TimeMgr::GetNowLastTimeMinute(int& hours, int& minutes) const {
  const TimeSpan left = UntilMidnight();
  hours = left.Hours();
  minutes = left.Minutes();
}

bool TimeMgr::AgentLoopOpen() const {
  using enum Weekday;
  const Weekday today = NowTime().DayOfWeek();
  return today == Sunday || today == Tuesday || today == Thursday || today == Saturday;
}

TimeSpan TimeMgr::Until(DateTime end) const { return end.ToUniversalTime() - UtcNow(); }

bool TimeMgr::RestartIfTooLong(DateTime& end, TimeSpan fullLength) const {
  // With a full length of 8 hours, an end 20 hours ahead is moved to 8 hours from now, and one
  // exactly 8 hours ahead stays.
  if (Until(end) <= fullLength) return false;
  end = UtcNow() + fullLength;
  return true;
}

bool TimeMgr::ContrastTwoDateTime(DateTime now, DateTime lastReset) {
  // A reset on 10 May at 08:00 is due again on 11 May at 00:00. If the clock then reads 9 May
  // 20:00, the reset lies 12 hours ahead and nothing is due; at 9 May 07:00 it lies 25 hours ahead
  // and is.
  return !CheckTwoTime(lastReset, now) || lastReset > now.AddDays(1);
}

bool TimeMgr::CheckTwoTime(DateTime date1, DateTime date2) { return date1.Date() >= date2.Date(); }

bool TimeMgr::CheckSameDate(DateTime date1, DateTime date2) { return date1.Date() == date2.Date(); }

DateTime TimeMgr::MondayOf(DateTime date) {
  // With Sunday as 0, it gives (0 + 7 - 1) % 7 = 6 and so closes the week begun six days before;
  // Monday gives 0. Adding the 7 keeps the remainder from going negative.
  const int daysSinceMonday = (static_cast<int>(date.DayOfWeek()) + kDaysInWeek - 1) % kDaysInWeek;
  return date.Date().AddDays(-daysSinceMonday);
}

bool TimeMgr::InSameWeek(DateTime baseTime, DateTime targetTime) { return MondayOf(baseTime) == MondayOf(targetTime); }
