/*
 * Converts between a count of ticks since the first day of year 1 and calendar dates, zone times
 * and text. Results pass through FromTicks, which holds them within the calendar, so the
 * arithmetic before it may go past either end. The kind travels beside the ticks and tells the
 * conversions and the text form how to treat them. For parsing, a DateReader walks the text once
 * and is asked only at the end whether all of it was sound.
 */
#include "engine/base/DateTime.h"

#include <algorithm>
#include <chrono>
#include <ctime>
#include <optional>

#include "engine/base/WallClock.h"

namespace {

namespace chrono = std::chrono;

constexpr int kLastYear = 9999;
constexpr chrono::sys_days kFirstDay = chrono::year(1) / 1 / 1;
constexpr int kFractionDigits = 7;

constexpr int64_t TicksAt(chrono::sys_days day) { return (day - kFirstDay).count() * TimeSpan::kTicksPerDay; }

constexpr int64_t kUnixEpochTicks = TicksAt(chrono::year(1970) / 1 / 1);
// One tick before year 10000 begins, so the whole of the last day is within range.
constexpr int64_t kLastTick = TicksAt(chrono::year(kLastYear + 1) / 1 / 1) - 1;

chrono::sys_days DayAt(int64_t ticks) { return kFirstDay + chrono::days(ticks / TimeSpan::kTicksPerDay); }
chrono::year_month_day CalendarAt(int64_t ticks) { return DayAt(ticks); }

// Held one year beyond each end of the calendar, where the tick count still can't overflow.
chrono::year_month MonthAt(int64_t year, int64_t month) {
  constexpr int64_t kMonthsPerYear = 12;
  // Months are counted from January of year 0, so a month past 12 runs on into the next year:
  // month 13 of 2024 is 2024 * 12 + 12 = 24300, which is January 2025.
  const int64_t index = std::clamp<int64_t>(year * kMonthsPerYear + month - 1, 0, (kLastYear + 1) * kMonthsPerYear);
  return chrono::year(0) / chrono::January + chrono::months(index);
}

// How far the device's zone is ahead of universal time at a universal moment, in whole minutes.
TimeSpan ZoneOffsetAt(int64_t universalTicks) {
  const std::time_t seconds = (universalTicks - kUnixEpochTicks) / TimeSpan::kTicksPerSecond;
  std::tm local{};
  // If the system can't convert the moment, the offset is 0 and local time equals universal time.
  if (!localtime_r(&seconds, &local)) return {};
  constexpr int kSecondsPerMinute = 60;
  // Stored text writes offsets as hours and minutes. Dropping odd seconds here lets FromText
  // compare a parsed offset with the zone's own exactly.
  return TimeSpan::FromTicks(local.tm_gmtoff / kSecondsPerMinute * TimeSpan::kTicksPerMinute);
}

// The same for a local time. Where summer time skips or repeats an hour, it is one of the two offsets.
TimeSpan ZoneOffsetOfLocal(int64_t localTicks) { return ZoneOffsetAt(localTicks - ZoneOffsetAt(localTicks).Ticks()); }

DateTime LocalTimeAt(int64_t universalTicks) {
  return DateTime::FromTicks(universalTicks + ZoneOffsetAt(universalTicks).Ticks(), DateTimeKind::Local);
}

std::string Padded(int64_t number, size_t width) {
  const std::string digits = std::to_string(number);
  // Pads but never cuts: 2024 at width 2 stays "2024". Without the min the unsigned subtraction
  // would wrap around for such a number.
  return std::string(width - std::min(width, digits.size()), '0') + digits;
}

std::optional<int> PartNamed(char letter, DateTime value) {
  switch (letter) {
    case 'y': return value.Year();
    case 'M': return value.Month();
    case 'd': return value.Day();
    case 'H': return value.Hour();
    case 'm': return value.Minute();
    case 's': return value.Second();
    default: return std::nullopt;
  }
}

// Takes a date's text apart from left to right. The first mistake is remembered, so only the end needs to ask.
class DateReader {
 public:
  explicit DateReader(std::string_view text) : rest(text) {}

  // Text left over is a mistake too, so a date followed by other words fails.
  bool Succeeded() const { return valid && rest.empty(); }
  bool AtDigit() const { return !rest.empty() && rest.front() >= '0' && rest.front() <= '9'; }

  bool Accept(std::string_view oneOf) {
    if (rest.empty() || oneOf.find(rest.front()) == std::string_view::npos) return false;
    rest.remove_prefix(1);
    return true;
  }

  void SkipBlanks() { rest.remove_prefix(std::min(rest.find_first_not_of(" \t\r\n"), rest.size())); }

  int64_t Date() {
    // The year needs exactly four digits; "24-1-5" is refused rather than taken for year 24.
    const chrono::year year(Number(4, 4, kLastYear));
    Require(Accept("-/."));
    const int month = Number(1, 2, 12);
    Require(Accept("-/."));
    const chrono::year_month_day date = year / month / Number(1, 2, 31);
    // Every part may be in range and the day still not exist, as 30 February. Year 0 is refused
    // because ticks start with year 1.
    Require(date.ok() && year >= chrono::year(1));
    return valid ? TicksAt(date) : 0;
  }

  int64_t HoursAndMinutes() {
    const int64_t hours = Number(1, 2, 23) * TimeSpan::kTicksPerHour;
    Require(Accept(":"));
    return hours + Number(1, 2, 59) * TimeSpan::kTicksPerMinute;
  }

  int64_t TimeOfDay() {
    int64_t ticks = HoursAndMinutes();
    if (!Accept(":")) return ticks;
    ticks += Number(1, 2, 59) * TimeSpan::kTicksPerSecond;
    if (!Accept(".")) return ticks;
    Require(AtDigit());
    // Each digit is worth a tenth of the one before: ".25" adds 2 * 1000000 + 5 * 100000 ticks.
    // After the seventh digit unit is 0, so further digits are consumed but add nothing.
    for (int64_t unit = TimeSpan::kTicksPerSecond / 10; AtDigit(); unit /= 10) ticks += unit * Digit();
    return ticks;
  }

 private:
  void Require(bool condition) { valid = valid && condition; }

  // Call it only when AtDigit holds; it looks at the front of the text without asking whether
  // there is one.
  int Digit() {
    const int digit = rest.front() - '0';
    rest.remove_prefix(1);
    return digit;
  }

  // Stops after mostDigits and leaves the rest unread: "123" as a month gives 12, and the
  // separator that must follow then fails on the 3. The callers ask for at most four digits, so
  // number can't overflow.
  int Number(int fewestDigits, int mostDigits, int highest) {
    int number = 0;
    int digits = 0;
    for (; digits < mostDigits && AtDigit(); ++digits) number = number * 10 + Digit();
    Require(digits >= fewestDigits && number <= highest);
    return number;
  }

  std::string_view rest;
  bool valid = true;
};

}  // namespace

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, DateTimeKind kind) {
  const TimeSpan time = TimeSpan::FromHours(hour) + TimeSpan::FromMinutes(minute) + TimeSpan::FromSeconds(second);
  // The day is added as a distance from the first of the month, so day 0 is the last day of the
  // month before.
  const int64_t midnight = TicksAt(MonthAt(year, month) / 1) + TimeSpan::FromDays(day - 1.0).Ticks();
  *this = FromTicks(midnight, kind) + time;
}

DateTime DateTime::FromTicks(int64_t ticks, DateTimeKind kind) {
  DateTime result;
  result.ticks = std::clamp<int64_t>(ticks, 0, kLastTick);
  result.kind = kind;
  return result;
}

DateTime DateTime::FromUnixSeconds(int64_t seconds) {
  return FromTicks(kUnixEpochTicks, DateTimeKind::Universal).AddSeconds(static_cast<double>(seconds));
}

DateTime DateTime::MaxValue() { return FromTicks(kLastTick); }
DateTime DateTime::Now() { return UtcNow().ToLocalTime(); }
DateTime DateTime::UtcNow() { return DeviceClock().UtcNow(); }

DateTime DateTime::Parse(std::string_view text) {
  DateTime value;
  return FromText(text, value) ? value : MinValue();
}

int DateTime::Year() const { return static_cast<int>(CalendarAt(ticks).year()); }
int DateTime::Month() const { return static_cast<int>(static_cast<unsigned>(CalendarAt(ticks).month())); }
int DateTime::Day() const { return static_cast<int>(static_cast<unsigned>(CalendarAt(ticks).day())); }
// Counts from 1: on 1 February 31 days have passed, which gives 32.
int DateTime::DayOfYear() const { return (*this - DateTime(Year(), 1, 1)).Days() + 1; }
// c_encoding counts from Sunday as 0, so the order of Weekday's members must stay as it is.
Weekday DateTime::DayOfWeek() const { return static_cast<Weekday>(chrono::weekday(DayAt(ticks)).c_encoding()); }

DateTime DateTime::AddMonths(int count) const {
  // Added in 64 bits, so that even the largest count can't overflow before MonthAt clamps it.
  const chrono::year_month month = MonthAt(Year(), int64_t{Month()} + count);
  // 31 January 2024 plus one month takes the smaller of 31 and 29, the 29th of February.
  const chrono::day day = std::min(CalendarAt(ticks).day(), (month / chrono::last).day());
  return FromTicks(TicksAt(month / day) + TimeOfDay().Ticks(), kind);
}

DateTime DateTime::ToLocalTime() const { return kind == DateTimeKind::Local ? *this : LocalTimeAt(ticks); }

DateTime DateTime::ToUniversalTime() const {
  if (kind == DateTimeKind::Universal) return *this;
  return FromTicks(ticks - ZoneOffsetOfLocal(ticks).Ticks(), DateTimeKind::Universal);
}

int64_t DateTime::ToUnixSeconds() const {
  // Both counts are cut to whole seconds before the subtraction, so moments before 1970 round down
  // as later ones do: half a second before the epoch gives -1, not 0.
  return ToUniversalTime().ticks / TimeSpan::kTicksPerSecond - kUnixEpochTicks / TimeSpan::kTicksPerSecond;
}

std::string DateTime::ToString(std::string_view pattern) const {
  std::string text;
  while (!pattern.empty()) {
    // A run is one character repeated: "yyyy-MM" falls into "yyyy", "-" and "MM". The last run has
    // no end to find, and substr then takes all that is left.
    const std::string_view run = pattern.substr(0, pattern.find_first_not_of(pattern.front()));
    if (const std::optional<int> part = PartNamed(run.front(), *this)) {
      text += Padded(*part, run.size());
    } else {
      text += run;
    }
    pattern.remove_prefix(run.size());
  }
  return text;
}

std::string ToText(DateTime value) {
  std::string text = value.ToString("yyyy-MM-ddTHH:mm:ss");
  if (const int64_t fraction = value.Ticks() % TimeSpan::kTicksPerSecond; fraction != 0) {
    // The leading zeros carry the value: 50000 ticks are "0050000", which the next line shortens
    // to ".005". As the fraction isn't 0, a digit always remains.
    text += "." + Padded(fraction, kFractionDigits);
    text.erase(text.find_last_not_of('0') + 1);
  }
  if (value.Kind() == DateTimeKind::Universal) text += 'Z';
  if (value.Kind() == DateTimeKind::Local) {
    const TimeSpan offset = ZoneOffsetOfLocal(value.Ticks());
    text += offset < TimeSpan() ? '-' : '+';
    // The offset is laid on the earliest midnight so that ToString can write it as a time of day:
    // 90 minutes become "01:30".
    text += (DateTime() + offset.Duration()).ToString("HH:mm");
  }
  return text;
}

bool FromText(std::string_view text, DateTime& value) {
  DateReader reader(text);
  reader.SkipBlanks();
  int64_t ticks = reader.Date();
  reader.SkipBlanks();
  // The time may follow a T or blanks. After a T it is required, so "2022-01-10T" fails.
  if (reader.Accept("T") || reader.AtDigit()) ticks += reader.TimeOfDay();
  reader.SkipBlanks();

  DateTime result = DateTime::FromTicks(ticks);
  if (reader.Accept("Z")) {
    result = DateTime::FromTicks(ticks, DateTimeKind::Universal);
  } else if (const bool east = reader.Accept("+"); east || reader.Accept("-")) {
    const int64_t offset = east ? reader.HoursAndMinutes() : -reader.HoursAndMinutes();
    // Written in this very zone, the figures stand as they are, even in an hour that summer time skips.
    const bool sameZone = offset == ZoneOffsetOfLocal(ticks).Ticks();
    // Taking the offset away gives universal time: 12:00+02:00 is 10:00, which is then moved to
    // the device's zone.
    result = sameZone ? DateTime::FromTicks(ticks, DateTimeKind::Local) : LocalTimeAt(ticks - offset);
  }
  reader.SkipBlanks();
  // Only here do mistakes show, and value is written after this check, so a failed read leaves it
  // alone.
  if (!reader.Succeeded()) return false;
  value = result;
  return true;
}
