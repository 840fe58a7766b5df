/*
 * Plays the transitions of one small XML window and checks offsets, flags and callbacks after
 * measured stretches of time. Each test gets a new window from the fixture, acts on it, and lets
 * Advance carry time past some steps but short of others. Callbacks made by Note append to calls,
 * so that list shows both which ones ran and in what order.
 */
#include "engine/base/Clock.h"
#include "tests/ui/Windows.h"

using testing::ElementsAre;

class Transitions : public Windows {
 protected:
  // Stays first: members initialise in declaration order, and box and show are found through it.
  ui::Panel& window = Open(R"(
      <panel name="box" size="100">
        <controller name="state" pages="2"/>
        <transition name="pop"><tween seconds="0.2" scale="0 1"/></transition>
      </panel>
      <button name="buy" top="0"/>
      <transition name="show">
        <tween target="box" at="0.5" seconds="1" ease="linear" x="100 0" label="slide"/>
        <tween target="box" at="1.5" seconds="0.5" ease="linear" x="0 40 20"/>
        <turn target="box" controller="state" page="1" at="1"/>
        <play target="box" transition="pop" at="1"/>
        <set target="buy" at="1" greyed="true"/>
        <mark label="first" at="1"/>
      </transition>
      <transition name="close"><tween seconds="1" alpha="0"/></transition>)");
  ui::Panel& box = window.Child("box");
  ui::Transition& show = window.GetTransition("show");
  std::vector<std::string> calls;

  auto Note(const char* call) {
    return [this, call] { calls.push_back(call); };
  }
};

TEST_F(Transitions, PlayTheirStepsInRealTime) {
  SetPace(0);
  show.SetHook("first", Note("first"));
  show.Play(Note("end"));
  EXPECT_EQ(box.Offset().x, 100) << "the first picture shows the first value";

  // Slide began at 0.5, so at 1.1 it is 0.6 through and 100 has fallen to 40; pop, begun at 1,
  // runs until 1.2.
  Advance(1.1);
  EXPECT_NEAR(box.Offset().x, 40, 2);
  EXPECT_EQ(box.GetController("state").Page(), 1);
  EXPECT_TRUE(window.Child("buy").Greyed());
  EXPECT_TRUE(box.GetTransition("pop").IsPlaying());
  Advance(1);
  EXPECT_EQ(box.Offset().x, 20);
  EXPECT_FALSE(show.IsPlaying());
  EXPECT_THAT(calls, ElementsAre("first", "end"));

  // Game time stands still at pace 0, so the box keeps the first value for all 5 seconds.
  show.clock = TimeBase::Game;
  show.Play();
  Advance(5);
  EXPECT_EQ(box.Offset().x, 100);
}

TEST_F(Transitions, RepeatRunBackwardsAndTakeNewValues) {
  show.SetHook("first", Note("first"));
  show.SetValues("slide", ui::Property::X, {300, 0});
  show.speed = 2;
  // Speed 2 halves the delay as well: 0.5 + 1 + 1 puts the end at 2.5, between the two checks.
  show.Play({.times = 2, .delay = 1, .backwards = true}, Note("end"));
  EXPECT_EQ(box.Offset().x, 20);
  Advance(2.4);
  EXPECT_THAT(calls, ElementsAre("first", "first"));
  Advance(0.2);
  EXPECT_THAT(calls, ElementsAre("first", "first", "end"));
  EXPECT_EQ(box.Offset().x, 300);
}

TEST_F(Transitions, StopInTheirEndStateWithOrWithoutCalls) {
  show.SetHook("first", Note("first"));
  show.Play({.times = ui::Transition::kEndless}, Note("dropped"));
  show.Stop();
  EXPECT_EQ(box.Offset().x, 20);
  show.Play(Note("end"));
  // Unlike Stop, Complete runs the hook it skips and the end call; the 3 seconds after it would
  // reveal a second run.
  show.Complete();
  Advance(3);
  EXPECT_THAT(calls, ElementsAre("first", "end"));
}

TEST_F(Transitions, EndWhenHiddenOrMissingButNotWhenDestroyed) {
  window.GetTransition("no_such").Play(Note("missing"));
  EXPECT_THAT(TakeErrors(), ElementsAre(testing::HasSubstr("no_such")));

  show.Play(Note("hidden"));
  window.SetVisible(false);
  Advance(2.1);

  // The hook disposes of the window at 1 second, so the end call due at 2 must not come; only
  // calls is read afterwards.
  show.SetHook("first", [this] { window.Dispose(); });
  show.Play(Note("destroyed"));
  Advance(2.1);
  EXPECT_THAT(calls, ElementsAre("missing", "hidden"));
}

TEST_F(Transitions, AClosingWindowTakesNoMoreClicks) {
  ui::Panel& buy = window.Child("buy");
  buy.SetClick([this] {
    calls.push_back("paid");
    window.GetTransition("close").Play();
  });
  ui::Panel& below = Open(R"(<graph inset="0"/>)");
  below.SetClick(Note("fell through"));
  // Adding it again puts the window above the graph, which would otherwise take the taps.
  Ui().Root().AddChild(window);
  Press(Middle(buy), 1);  // a second finger that waits on the button
  Tap(buy);
  Release(Middle(buy), 1);
  Tap(buy);
  EXPECT_THAT(calls, ElementsAre("paid"));
}

TEST_F(Transitions, AWindowThatHasFadedOutIsWholeWhenItIsShownAgain) {
  ui::Transition& close = window.GetTransition("close");
  close.Play([this] { window.SetVisible(false); });
  Advance(1.1);
  window.SetVisible(true);
  EXPECT_EQ(window.Alpha(), 1);

  close.Play();
  Advance(0.5);
  window.SetVisible(false);
  Advance(0.6);
  EXPECT_EQ(window.Alpha(), 1);
}

TEST_F(Transitions, RowsFollowOneAnotherAndAlarmsPlayWhileShown) {
  ui::Panel& other = Open(R"(<list name="rows" count="3"><panel height="10"/></list>
      <transition name="show"><tween target="rows/*" stagger="1" seconds="0.1" alpha="0 1"/></transition>
      <transition name="blink" use="alarm" auto="true" times="endless"/>)");
  // Row 1 fades from 1 to 1.1 seconds and row 2 starts at 2, so 1.5 finds one finished and the
  // other not begun.
  other.GetTransition("show").Play();
  Advance(1.5);
  EXPECT_EQ(other.Child<ui::List>("rows").Row(1).Alpha(), 1);
  EXPECT_EQ(other.Child<ui::List>("rows").Row(2).Alpha(), 0);
  EXPECT_TRUE(other.GetTransition("blink").IsPlaying());
  other.SetVisible(false);
  EXPECT_FALSE(other.GetTransition("blink").IsPlaying());
}

TEST_F(Transitions, TweensOfCodeStartWhereTheLayoutPutsTheirObjectAndIgnoreThePause) {
  SetPace(0);
  // A box 100 wide, centred on a 1280 by 720 screen, starts at 590, 310, so half of the way to 790
  // is 690.
  ui::TweenX(box, 790, 1).SetEase(Ease::Linear).OnComplete(Note("there"));
  Advance(0.5);
  EXPECT_NEAR(box.Position().x, 690, 5);
  EXPECT_EQ(box.Position().y, 310);
  Advance(0.6);
  EXPECT_THAT(calls, ElementsAre("there"));
}
