#pragma once

#include <string>

#include "engine/base/DateTime.h"
#include "engine/scene/TSingleton.h"

// The game's calendar: the server's time where there is one, else the device's, carried on by real time. Each time it
// is settled, and when a day begins in the menus, it raises `EngineNotifications::GotServerTime`, on which the managers
// run their daily resets.
class TimeMgr : public TSingleton<TimeMgr> {
 public:
  bool useLocalTime = false;  // take the device's time even when the server tells one

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

  DateTime NowTime() const;  // local, for the calendar
  DateTime UtcNow() const;   // for waits, which summer time must not stretch
  // Settles the clock, and announces nothing.
  void SetNowTime(DateTime time);
  bool IsServerTime() const { return isServerTime; }

  // A text that is kept between runs, for whoever must remember a day.
  const std::string& TodayDate();
  void SetTodayDate(std::string date);

  // The time left until midnight; a whole day at midnight itself.
  TimeSpan UntilMidnight() const;
  void GetNowLastTime(int& days, int& hours) const;
  void GetNowLastTimeMinute(int& hours, int& minutes) const;
  // The endless agent run opens on Sunday, Tuesday, Thursday and Saturday.
  bool AgentLoopOpen() const;

  // ---- Waits

  // Negative once it is over.
  TimeSpan Until(DateTime end) const;
  // A wait with longer to go than its full length was begun by a clock that ran ahead: it begins anew, and this is
  // true.
  bool RestartIfTooLong(DateTime& end, TimeSpan fullLength) const;

  // ---- The calendar

  // Whether a new day has begun since `lastReset`. One that lies more than a day ahead was set by a clock that ran
  // ahead, and counts as long past. A shorter step back is a journey, and brings no second day.
  static bool ContrastTwoDateTime(DateTime now, DateTime lastReset);
  // Whether the first is no earlier day than the second.
  static bool CheckTwoTime(DateTime date1, DateTime date2);
  static bool CheckSameDate(DateTime date1, DateTime date2);
  // The Monday, at its start, of the week in which the date lies.
  static DateTime MondayOf(DateTime date);
  static bool InSameWeek(DateTime baseTime, DateTime targetTime);

 private:
  static constexpr float kRequestSeconds = 10;

  void RequestServerDatas();
  void GetServerTime();
  void Announce(DateTime time);

  DateTime serverTime;          // universal
  double startUpDelayTime = 0;  // the real time at which `serverTime` was taken
  bool isServerTime = false;
  float requestInterval = kRequestSeconds;
  std::string todayDate;

  DESCRIBE(TimeMgr, (Component), useLocalTime)
};
