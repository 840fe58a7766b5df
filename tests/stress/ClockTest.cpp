/*
 * Lets midnight pass or the device's clock leap under an open window, and checks that nothing
 * owned is lost, no error is logged and no shown time falls below zero. Each try starts from the
 * same preferences and uses the place ten minutes early, then returns at the chosen time. Holdings
 * are compared after the leap and again after a restart, which must load what was kept.
 */
#include <gmock/gmock.h>

#include "engine/base/WallClock.h"
#include "engine/ui/objects/Panel.h"
#include "engine/ui/stage/Probe.h"
#include "engine/ui/stage/Stage.h"
#include "tests/support/Visitor.h"

namespace {

struct ClockLeap {
  const char* name;
  const char* from;
  double days;  // by which the device's clock is set while he is away; without any, time just passes
};

constexpr ClockLeap kClockLeaps[] = {
    {"over midnight", "2025-05-14T23:59:54", 0},     {"over a week's end", "2025-05-18T23:59:54", 0},
    {"over a year's end", "2025-12-31T23:59:54", 0}, {"a day ahead", "2025-05-18T12:00:00", 1},
    {"a year ahead", "2025-05-14T12:00:00", 365},    {"a year back", "2025-05-14T12:00:00", -365},
};

// "-3:59", "00:-1", "-2d"; but a discount is "-20%".
void ExpectNoTimeBelowZero(const ui::Object& object) {
  // A hidden panel ends the walk here, with all its children.
  if (!object.IsShown()) return;
  // The minus must open the text or follow a space, and its digits must lead to a colon or a unit:
  // "-2d" matches, "-20%" doesn't. The second half finds a minus behind a colon, as in "00:-1".
  static const testing::Matcher<std::string> kBelowZero = testing::ContainsRegex("(^| )-[0-9]+ ?[:dhms]|:-[0-9]");
  if (const std::optional<std::string> text = ui::TextOf(object)) {
    EXPECT_THAT(*text, testing::Not(kBelowZero)) << object.Path();
  }
  if (const auto* const panel = dynamic_cast<const ui::Panel*>(&object)) {
    for (const ui::Object* const child : panel->Children()) ExpectNoTimeBelowZero(*child);
  }
}

class DeviceClockLeaps : public testing::Test, public Visitor {
 protected:
  void TapAround() {
    for (int tap = 0; tap < 4; ++tap) {
      ExpectNoTimeBelowZero(Ui().Root());
      TapAnything();
      Wait(0.6);
    }
  }

  void ExpectNothingLost(const std::map<std::string, int>& owned) {
    // Gains are allowed. A name that is gone reads as 0 here, and so fails if he had any.
    std::map<std::string, int> now = Holdings();
    for (const auto& [name, amount] : owned) EXPECT_GE(now[name], amount) << name;
    EXPECT_THAT(TakeErrors(), testing::IsEmpty());
  }

  void Try(const Haunt& haunt, const ClockLeap& leap) {
    SCOPED_TRACE(Announce(Format("{0}, {1}", haunt.name, leap.name)));
    // Earlier that day he has used the place, so that there is something to reset.
    const DateTime from = DateTime::Parse(leap.from);
    RestartOn(start, [&] { DeviceClock().Set(from.AddSeconds(-600)); });
    Visit(haunt);
    TapAround();
    Restart([&] { DeviceClock().Set(from); });
    Visit(haunt);

    std::map<std::string, int> owned = Holdings();
    if (leap.days != 0) {
      game->SetPaused(true);
      DeviceClock().Skip(TimeSpan::FromDays(leap.days));
      game->SetPaused(false);
    }
    // From 23:59:54, six seconds are what it takes to reach 00:00:00.
    Wait(leap.days != 0 ? 1.5 : 6);
    ExpectNothingLost(owned);
    TapAround();

    owned = Holdings();
    Restart();
    Visit(haunt);
    ExpectNothingLost(owned);
    TapAround();
    EXPECT_THAT(TakeErrors(), testing::IsEmpty());
  }

  const PreferenceValues start = Prefs().All();
};

TEST_F(DeviceClockLeaps, UnderAnOpenWindowTakeNothingAway) {
  for (const ClockLeap& leap : kClockLeaps) {
    if (!IsLongRun()) {
      Try(AnyOf(Haunts()), leap);
      continue;
    }
    for (const Haunt& haunt : Haunts()) Try(haunt, leap);
  }
}

}  // namespace
