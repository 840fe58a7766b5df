#pragma once

#include <compare>
#include <cstdint>

// A length of time, also a negative one, in ticks of 100 ns.
class TimeSpan {
 public:
  static constexpr int64_t kTicksPerMillisecond = 10'000;
  static constexpr int64_t kTicksPerSecond = 1000 * kTicksPerMillisecond;
  static constexpr int64_t kTicksPerMinute = 60 * kTicksPerSecond;
  static constexpr int64_t kTicksPerHour = 60 * kTicksPerMinute;
  static constexpr int64_t kTicksPerDay = 24 * kTicksPerHour;

  constexpr TimeSpan() = default;

  static constexpr TimeSpan FromTicks(int64_t ticks) { return TimeSpan(ticks); }
  // These round to a tick. Not-a-number gives no time; what is longer than the calendar is cut to its length.
  static TimeSpan FromSeconds(double count) { return FromUnits(count, kTicksPerSecond); }
  static TimeSpan FromMinutes(double count) { return FromUnits(count, kTicksPerMinute); }
  static TimeSpan FromHours(double count) { return FromUnits(count, kTicksPerHour); }
  static TimeSpan FromDays(double count) { return FromUnits(count, kTicksPerDay); }

  constexpr int64_t Ticks() const { return ticks; }

  // The parts, as a countdown shows them: cut toward zero, and all of them negative in a negative span.
  constexpr int Days() const { return static_cast<int>(ticks / kTicksPerDay); }
  constexpr int Hours() const { return Part(kTicksPerHour, kTicksPerDay); }
  constexpr int Minutes() const { return Part(kTicksPerMinute, kTicksPerHour); }
  constexpr int Seconds() const { return Part(kTicksPerSecond, kTicksPerMinute); }

  // The whole length in one unit.
  constexpr double TotalDays() const { return Total(kTicksPerDay); }
  constexpr double TotalHours() const { return Total(kTicksPerHour); }
  constexpr double TotalMinutes() const { return Total(kTicksPerMinute); }
  constexpr double TotalSeconds() const { return Total(kTicksPerSecond); }

  // The length without its sign.
  constexpr TimeSpan Duration() const { return ticks < 0 ? -*this : *this; }

  constexpr TimeSpan operator-() const { return TimeSpan(-ticks); }
  constexpr TimeSpan operator+(TimeSpan other) const { return TimeSpan(ticks + other.ticks); }
  constexpr TimeSpan operator-(TimeSpan other) const { return TimeSpan(ticks - other.ticks); }
  constexpr TimeSpan& operator+=(TimeSpan other) { return *this = *this + other; }
  constexpr TimeSpan& operator-=(TimeSpan other) { return *this = *this - other; }
  constexpr auto operator<=>(const TimeSpan&) const = default;

 private:
  constexpr explicit TimeSpan(int64_t ticks) : ticks(ticks) {}
  static TimeSpan FromUnits(double count, int64_t unit);
  constexpr int Part(int64_t unit, int64_t nextUnit) const { return static_cast<int>(ticks % nextUnit / unit); }
  constexpr double Total(int64_t unit) const { return static_cast<double>(ticks) / static_cast<double>(unit); }

  int64_t ticks = 0;
};
