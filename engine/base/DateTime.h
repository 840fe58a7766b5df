#pragma once

#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/base/TimeSpan.h"

enum class DateTimeKind : uint8_t { Unspecified, Universal, Local };
enum class Weekday { Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday };

// A date with a time of day, from year 1 to year 9999, in ticks of 100 ns. Arithmetic that would leave these years
// stops at their ends. Comparing and subtracting look at the figures alone, whatever the kinds.
class DateTime {
 public:
  // The earliest date, 0001-01-01 00:00:00, which also stands for "never".
  constexpr DateTime() = default;
  // A part past its range carries over: day 32 of January is the first of February.
  DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0,
           DateTimeKind kind = DateTimeKind::Unspecified);

  static DateTime FromTicks(int64_t ticks, DateTimeKind kind = DateTimeKind::Unspecified);
  static DateTime FromUnixSeconds(int64_t seconds);  // universal
  static constexpr DateTime MinValue() { return {}; }
  static DateTime MaxValue();

  // What the device's clock says (see WallClock).
  static DateTime Now();
  static DateTime UtcNow();
  static DateTime Today() { return Now().Date(); }

  // Reads as FromText does; a text that is no date gives the earliest date.
  static DateTime Parse(std::string_view text);

  constexpr int64_t Ticks() const { return ticks; }
  constexpr DateTimeKind Kind() const { return kind; }
  int Year() const;
  int Month() const;  // from 1
  int Day() const;    // from 1
  int DayOfYear() const;
  Weekday DayOfWeek() const;
  int Hour() const { return TimeOfDay().Hours(); }
  int Minute() const { return TimeOfDay().Minutes(); }
  int Second() const { return TimeOfDay().Seconds(); }
  TimeSpan TimeOfDay() const { return TimeSpan::FromTicks(ticks % TimeSpan::kTicksPerDay); }
  DateTime Date() const { return *this - TimeOfDay(); }  // the start of the day

  [[nodiscard]] DateTime AddSeconds(double count) const { return *this + TimeSpan::FromSeconds(count); }
  [[nodiscard]] DateTime AddMinutes(double count) const { return *this + TimeSpan::FromMinutes(count); }
  [[nodiscard]] DateTime AddHours(double count) const { return *this + TimeSpan::FromHours(count); }
  [[nodiscard]] DateTime AddDays(double count) const { return *this + TimeSpan::FromDays(count); }
  // Keeps the day of the month, or takes the last one of a shorter month.
  [[nodiscard]] DateTime AddMonths(int count) const;

  // Between the device's time zone and universal time. An unspecified kind counts as the one converted from.
  DateTime ToLocalTime() const;
  DateTime ToUniversalTime() const;
  int64_t ToUnixSeconds() const;

  // Fills yyyy, MM, dd, HH, mm and ss, or without their leading zero M, d, H, m and s; all else stands as it is.
  std::string ToString(std::string_view pattern = "yyyy-MM-dd HH:mm:ss") const;

  DateTime operator+(TimeSpan span) const { return FromTicks(ticks + span.Ticks(), kind); }
  DateTime operator-(TimeSpan span) const { return *this + -span; }
  DateTime& operator+=(TimeSpan span) { return *this = *this + span; }
  DateTime& operator-=(TimeSpan span) { return *this = *this - span; }
  constexpr TimeSpan operator-(DateTime other) const { return TimeSpan::FromTicks(ticks - other.ticks); }
  constexpr bool operator==(DateTime other) const { return ticks == other.ticks; }
  constexpr auto operator<=>(DateTime other) const { return ticks <=> other.ticks; }

 private:
  int64_t ticks = 0;
  DateTimeKind kind = DateTimeKind::Unspecified;
};

// The one form for storing, ISO 8601 with nothing lost: "2024-03-09T18:05:00.25" and, by kind, nothing, "Z" or
// "+01:00".
std::string ToText(DateTime value);

// Reads the stored form and looser ones: "2022-1-10", "2022/01/10 7:30". A time with an offset becomes local time.
// False, with `value` untouched, when the text is no date.
bool FromText(std::string_view text, DateTime& value);
