/*
 * Checks how a countdown words the time left and when it reports its end, with the clock advanced
 * by hand.
 */
#include "game/core/TimeMgr.h"
#include "game/ui/panels/LackItemWindow.h"
#include "game/ui/pieces/Countdown.h"
#include "tests/ui/GameWindows.h"

namespace {

using Countdowns = GameWindows;

TEST_F(Countdowns, EachFormRoundsUpAndNeverGoesBelowZero) {
  using enum Countdown::Form;
  // 308.2 seconds over 27 hours are 5 minutes and 8.2 seconds, shown as 9.
  EXPECT_EQ(Countdown::TextOf(TimeSpan::FromSeconds(27 * 3600 + 308.2)), "27:05:09");
  EXPECT_EQ(Countdown::TextOf(TimeSpan::FromSeconds(-70)), "00:00:00");
  EXPECT_EQ(Countdown::TextOf(TimeSpan::FromSeconds(3599.5), Minutes), "60:00");
  EXPECT_EQ(Countdown::TextOf(TimeSpan::FromHours(53.5), Days), "2 d 5 h left");
}

TEST_F(Countdowns, ItCatchesUpWithItsWindowAndEndsOnce) {
  windows.ShowPanelNew(PanelName::LackItemWindow);
  ui::Text& text = Child(PanelName::LackItemWindow, "label_lackitem").Child<ui::Text>("text_title");
  int ended = 0;
  Countdown::Show(
      text, {.end = TimeMgr::Instance().NowTime().AddSeconds(3), .sentence = "In {0}", .ended = [&] { ++ended; }});
  // 1.5 of the 3 seconds are left and round up to 2.
  Advance(1.5);
  EXPECT_EQ(text.GetText(), "In 00:00:02");

  windows.HidePanelNew(PanelName::LackItemWindow);
  // The end passes while the window is hidden, and `ended` waits until it's shown again.
  Advance(5);
  EXPECT_EQ(ended, 0);
  windows.ShowPanelNew(PanelName::LackItemWindow);
  Advance(2);
  EXPECT_EQ(text.GetText(), "In 00:00:00");
  EXPECT_EQ(ended, 1);
}

}  // namespace
