/*
 * Checks the calendar type from three sides: reading and writing text, arithmetic on dates and
 * spans, and conversion between local time, UTC and Unix seconds. The fixture holds a Central
 * European zone during each test, so the expected texts carry +01:00 in winter and +02:00 in
 * summer. The last test also drives the current time by hand, through a clock that moves with
 * frames.
 */
#include "engine/base/DateTime.h"

#include <gtest/gtest.h>

#include <cmath>

#include "engine/base/WallClock.h"
#include "tests/support/CentralEuropeanTime.h"

namespace {

class DateTimeTest : public testing::Test {
 protected:
  CentralEuropeanTime zone;
};

TEST_F(DateTimeTest, ReadsLenientlyAndWritesOneForm) {
  // Digits past the seventh are cut, not rounded: .000000199 becomes .0000001. A foreign offset is
  // turned into local time: 20:00 at -05:30 is 01:30 UTC on the next day, which is 02:30+01:00.
  const std::pair<const char*, const char*> cases[] = {
      {"2022-1-10", "2022-01-10T00:00:00"},
      {" 2022/01/10 7:30 ", "2022-01-10T07:30:00"},
      {"2024-02-29 23:59:59", "2024-02-29T23:59:59"},
      {"2024-03-09T18:05:00.2500Z", "2024-03-09T18:05:00.25Z"},
      {"2024-03-09T18:05:00.000000199", "2024-03-09T18:05:00.0000001"},
      {"2024-07-01T12:00:00+02:00", "2024-07-01T12:00:00+02:00"},
      {"2024-01-01T20:00:00-05:30", "2024-01-02T02:30:00+01:00"},
      {"0001-01-01T00:00:00+01:00", "0001-01-01T00:00:00+01:00"},
      {"9999-12-31T23:59:59.9999999", "9999-12-31T23:59:59.9999999"},
  };
  for (const auto& [text, stored] : cases) EXPECT_EQ(ToText(DateTime::Parse(text)), stored) << text;
}

TEST_F(DateTimeTest, WhatIsNoDateIsRefused) {
  for (const char* text : {"", "null", "2023-02-29", "2023-13-01", "2023-00-10", "0000-01-01", "23-1-1", "2023-1",
                           "2023-1-1 24:00", "2023-1-1 10", "2023-1-1T", "2023-1-1 10:00:00.", "2023-1-1 x"}) {
    // Starts as a valid date, so a refused text that still wrote to its target would show.
    DateTime value(2000, 1, 1);
    EXPECT_FALSE(FromText(text, value)) << text;
    EXPECT_EQ(value, DateTime(2000, 1, 1)) << text;
    EXPECT_EQ(DateTime::Parse(text), DateTime::MinValue()) << text;
  }
}

TEST_F(DateTimeTest, KnowsTheCalendar) {
  const DateTime date(2024, 1, 31, 8, 5, 9);
  EXPECT_EQ(date.DayOfWeek(), Weekday::Wednesday);
  EXPECT_EQ(date.AddMonths(1).ToString(), "2024-02-29 08:05:09");
  EXPECT_EQ(date.AddMonths(-2).Date().ToString("d.M.yyyy H:mm"), "30.11.2023 0:00");
  // 31 January is day 31, and 31 + 335 = 366, the last day of a leap year.
  EXPECT_EQ(date.AddDays(335).DayOfYear(), 366);
  // Month 13 of 2023 is January 2024, whose day 32 is 1 February.
  EXPECT_EQ(DateTime(2023, 13, 32), DateTime(2024, 2, 1));
  EXPECT_EQ(DateTime(1970, 1, 1).Ticks(), 621'355'968'000'000'000);
  EXPECT_EQ(DateTime().DayOfWeek(), Weekday::Monday);
}

TEST_F(DateTimeTest, ArithmeticStopsAtTheEndsOfTheCalendar) {
  const DateTime date(2024, 1, 1);
  EXPECT_EQ(DateTime().AddDays(-1), DateTime::MinValue());
  EXPECT_EQ(date.AddSeconds(1e300), DateTime::MaxValue());
  EXPECT_EQ(date.AddHours(NAN), date);
  EXPECT_EQ(DateTime::FromUnixSeconds(INT64_MAX), DateTime::MaxValue());
}

TEST_F(DateTimeTest, PartsOfADifferenceAreCutTowardZero) {
  // The difference is minus 1 day 12:30:45.9. Rounding down instead of toward zero would give -2
  // days.
  const TimeSpan span = DateTime(2024, 1, 1) - DateTime(2024, 1, 2, 12, 30, 45).AddSeconds(0.9);
  EXPECT_EQ(std::tuple(span.Days(), span.Hours(), span.Minutes(), span.Seconds()), std::tuple(-1, -12, -30, -45));
  EXPECT_DOUBLE_EQ(span.TotalSeconds(), -131'445.9);
}

TEST_F(DateTimeTest, ConvertsBetweenZonesInWinterAndSummer) {
  EXPECT_EQ(DateTime::FromUnixSeconds(1'700'000'000).ToLocalTime().ToString(), "2023-11-14 23:13:20");
  EXPECT_EQ(DateTime(2023, 11, 14, 23, 13, 20).ToUnixSeconds(), 1'700'000'000);
  // The clocks skip from 2:00 to 3:00 that night, so 1:30 and 3:30 are one hour apart in UTC.
  EXPECT_EQ(ToText(DateTime(2024, 3, 31, 1, 30).ToUniversalTime()), "2024-03-31T00:30:00Z");
  EXPECT_EQ(ToText(DateTime(2024, 3, 31, 3, 30).ToUniversalTime()), "2024-03-31T01:30:00Z");
}

TEST_F(DateTimeTest, AClockOnFramesStandsBetweenThemAndCanBeSet) {
  WallClock clock(WallClock::Source::Frames);
  const DateTime start = DateTime::Now();
  EXPECT_EQ(DateTime::Now(), start);
  clock.OnFrame(1.5);
  EXPECT_EQ((DateTime::Now() - start).TotalSeconds(), 1.5);

  clock.Set(DateTime(2030, 12, 31, 23, 59, 59));
  clock.OnFrame(1);
  EXPECT_EQ(ToText(DateTime::Now()), "2031-01-01T00:00:00+01:00");
}

}  // namespace
