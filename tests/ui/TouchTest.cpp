/*
 * Drives buttons, sliders and windows with simulated fingers and checks who hears of it and how
 * often. The tests open some markup, attach handlers that count or note events, and then press,
 * move and release at points in root units. They cover which object gets a touch, when a press
 * still counts as a click, what happens when an object goes away under the finger, and the guard
 * against double taps. Time matters: unless a test is about quick taps, it has to let the guard
 * run out between two of them.
 */
#include "engine/base/Clock.h"
#include "engine/ui/stage/DoubleTap.h"
#include "tests/ui/Windows.h"

using testing::ElementsAre;
using ui::Trigger;
using Fingers = Windows;

// Finger 7 comes down over a text, which lets it through to the scene, and finger 8 lands on the
// button, which fires on the press already. A touch belongs to what it first met: moved onto the
// button and lifted there, finger 7 neither fires nor stops being the scene's.
TEST_F(Fingers, OneFingerAimsWhileAnotherFires) {
  ui::Panel& window = Open(R"(<button name="fire" skin="fire" right="32" bottom="32"/><text text="over the scene"/>)");
  ui::Button& fire = window.Child<ui::Button>("fire");
  int shots = 0;
  fire.SetClick([&] { ++shots; });
  SetPace(0);

  Input().FingerDown(7, Ui().RootToTouch({640, 360}));
  Press(Middle(fire), 8);
  EXPECT_EQ(shots, 1);
  EXPECT_TRUE(fire.Pressed());
  EXPECT_EQ(Ui().GetTouchIDByIndex(0), Input().Touches()[0].id);
  EXPECT_EQ(Ui().GetTouchIDByIndex(1), Input().Touches()[1].id);
  EXPECT_TRUE(Ui().IsTargetStage(0));
  EXPECT_FALSE(Ui().IsTargetStage(1));
  // Asking for a finger that isn't there gives false.
  EXPECT_FALSE(Ui().IsTargetStage(2));

  Move(Middle(fire), 7);
  Release(Middle(fire), 7);
  EXPECT_TRUE(Ui().IsTargetStage(0)) << "the frame's hooks still see the touch that ends";
  Release(Middle(fire), 8);
  EXPECT_FALSE(Ui().IsTargetStage(0));
  EXPECT_EQ(shots, 1);
}

TEST_F(Fingers, WhatLiesOnTopCatchesOrLetsThrough) {
  // The flag says whether the cover keeps the tap from the button beneath. Being invisible through
  // alpha 0 still catches, but a hidden group or a scale of 0 doesn't, and neither does the part
  // of a child that its parent clips away.
  const std::pair<const char*, bool> covers[] = {
      {R"(<graph inset="0" alpha="0"/>)", true},
      {R"(<loader inset="0"/>)", true},
      {R"(<panel inset="0" look="panel" greyed="true"/>)", true},
      {R"(<panel inset="0" opaque="true"/>)", true},
      {R"(<panel inset="0"><image inset="0" url="icons/wind"/><text text="words"/></panel>)", false},
      {R"(<panel inset="0" touchable="false"><graph inset="0"/></panel>)", false},
      {R"(<group visible="false"><graph inset="0"/></group>)", false},
      {R"(<graph inset="0" scale="0"/>)", false},
      {R"(<panel size="10" left="0" clip="true"><graph size="4000"/></panel>)", false},
  };
  for (const auto& [cover, catches] : covers) {
    bool clicked = false;
    ui::Panel& button = Open(Format(R"(<button name="ok"/>{0})", cover)).Child("ok");
    button.SetClick([&] { clicked = true; });
    Tap(button);
    EXPECT_NE(clicked, catches) << cover;
    Ui().Root().DisposeChildren();
    Advance(0.6);  // or it would be a double tap
  }
}

TEST_F(Fingers, AClickGoesToTheNearestHandlerOnly) {
  ui::Panel& window = Open(R"(<row><button name="heard"/><button name="mute"/></row>)");
  std::vector<std::string> clicks;
  // The sender is the object whose handler runs, not the one touched, so a tap on the mute button
  // is noted as Window.
  const auto note = [&](const ui::EventContext& context) { clicks.push_back(context.sender->name); };
  window.SetClick(note);
  window.Child("heard").SetClick(note);
  const Rect heard = FrameOf(window.Child("heard"));
  const Rect mute = FrameOf(window.Child("mute"));

  Tap(heard.Center());
  Tap(heard.Min() - Vec2{5, 5});   // a thumb is not a needle
  Tap({mute.x + 2, mute.y + 20});  // but a neighbour's own area is the neighbour's
  // The finger leaves the button before it is lifted, which is no click for the button nor for the
  // window around it.
  Drag(heard.Center(), {0, 0});
  Release({0, 0});
  EXPECT_THAT(clicks, ElementsAre("heard", "heard", "Window"));
}

// The handler goes on using the window after disposing of it, twice over, so the window must last
// until the handler returns. By the end of the tap it is gone, and the second handler must not
// have run.
TEST_F(Fingers, AWindowMayDestroyItselfInItsOwnClick) {
  const Ref<ui::Panel> window = &Open(R"(<button name="close"/><text name="info" top="0"/>)");
  window->Child("close").SetClick([window] {
    window->Dispose();
    window->Dispose();
    window->Child<ui::Text>("info").SetText("goes on");
  });
  window->Child("close").AddClick([] { ADD_FAILURE() << "its handlers have ended with it"; });
  Tap(window->Child("close"));
  EXPECT_FALSE(window);
  EXPECT_EQ(Ui().Root().ChildCount(), 0);
}

// The release finds no button any more. It must not pass to the window behind instead, whose
// handler would fail the test.
TEST_F(Fingers, AButtonThatGoesUnderTheFingerLeavesNoClickToWhatIsAroundIt) {
  ui::Panel& window = Open(R"(<row><button name="hidden"/><button name="disposed"/></row>)");
  window.SetClick([] { ADD_FAILURE(); });
  for (const std::string name : {"hidden", "disposed"}) {
    ui::Panel& button = window.Child(name);
    const Vec2 point = Middle(button);
    button.SetClick([] { ADD_FAILURE(); });
    Press(point);
    name == "hidden" ? button.SetVisible(false) : button.Dispose();
    Release(point);
  }
}

TEST_F(Fingers, AScriptFindsWhatIsOnShowAndWhereItCanBeTouched) {
  ui::Panel& window =
      Open(R"(<list name="mails" size="300" count="2"><panel><button name="claim" title="Take"/></panel></list>
                              <graph name="veil" inset="0"/><button name="close" skin="close"/>)");
  ui::Object* claim = ui::FindShown("Window/mails/1/claim");
  ASSERT_EQ(claim, window.Child<ui::List>("mails").Row(1).Find("claim"));
  EXPECT_EQ(ui::TextOf(*claim), "Take");
  EXPECT_FALSE(ui::TouchPointOf(*claim));
  // The middle of the veil is covered by the close button, so the answer has to be another point,
  // where the veil itself would be hit.
  const Vec2 besideTheButton = ui::TouchPointOf(window.Child("veil")).value();
  EXPECT_EQ(Ui().ObjectAt(besideTheButton), &window.Child("veil"));

  // While the veil lay above it, the claim button was on show but had no point to touch. Hiding
  // the veil changes that.
  window.Child("veil").SetVisible(false);
  EXPECT_FALSE(ui::FindShown("Window/veil"));
  EXPECT_TRUE(ui::TouchPointOf(*claim));
}

// Disabling ends the hold at once, and the second that follows adds no more frames to the count.
// Enabling the button again before the finger lifts doesn't revive the press: the release is
// reported, but no click comes of it.
TEST_F(Fingers, AHoldEndsWhenItsButtonIsDisabledUnderTheFinger) {
  ui::Button& steer = Open(R"(<button name="steer"/>)").Child<ui::Button>("steer");
  std::vector<std::string> events;
  int frames = 0;
  steer.On(Trigger::HoldBegin).Set([&] { events.push_back("begin"); });
  steer.On(Trigger::Hold).Set([&] { ++frames; });
  steer.On(Trigger::HoldEnd).Set([&] { events.push_back("end"); });
  steer.On(Trigger::TouchEnd).Set([&] { events.push_back("up"); });
  steer.SetClick([&] { events.push_back("click"); });

  Press(Middle(steer));
  Advance(1);
  steer.SetEnabled(false);
  Advance(1);
  EXPECT_NEAR(frames, 30, 2);
  EXPECT_FALSE(steer.Pressed());
  steer.SetEnabled(true);
  Release(Middle(steer));
  EXPECT_THAT(events, ElementsAre("begin", "end", "up"));
}

TEST_F(Fingers, AButtonThatIsHeldStillClicks) {
  ui::Button& fire = Open(R"(<button name="fire"/>)").Child<ui::Button>("fire");
  std::vector<std::string> events;
  // The hold begins with the press itself, and the click still follows after its end.
  fire.holdSeconds = 0;
  fire.On(Trigger::HoldBegin).Set([&] { events.push_back("begin"); });
  fire.On(Trigger::HoldEnd).Set([&] { events.push_back("end"); });
  fire.SetClick([&] { events.push_back("click"); });

  Press(Middle(fire));
  Advance(1);
  Release(Middle(fire));
  EXPECT_THAT(events, ElementsAre("begin", "end", "click"));
}

// Both movements end on the card, so leaving it isn't what decides. A travel of 600 units is a
// swipe, while 60 is still taken for an unsteady tap.
TEST_F(Fingers, ASwipeAcrossALargeCardPressesNothing) {
  ui::Button& card = Open(R"(<button name="card" size="900 500"/>)").Child<ui::Button>("card");
  int bought = 0;
  card.SetClick([&] { ++bought; });

  const Vec2 middle = Middle(card);
  Drag(middle + Vec2(300, 0), middle - Vec2(300, 0));
  Release(middle - Vec2(300, 0));
  EXPECT_EQ(bought, 0);
  Drag(middle, middle + Vec2(60, 0));
  Release(middle + Vec2(60, 0));
  EXPECT_EQ(bought, 1);
}

// The first finger stays down at x 300 after its drag. The second lands 100 units away and moves
// to 150, which gives 150 / 100 - 1 = 0.5, and none of this may add to the 200 units swiped
// before.
TEST_F(Fingers, OneFingerSwipesAndTwoPinch) {
  ui::Panel& stage = Open(R"(<panel name="stage" inset="0"/>)").Child("stage");
  float swiped = 0;
  float pinched = 0;
  float wheeled = 0;
  bool pinching = false;
  stage.On(Trigger::Swipe).Set([&](const ui::EventContext& swipe) { swiped += swipe.delta.x; });
  stage.On(Trigger::Pinch).Set([&](const ui::EventContext& pinch) { pinched += pinch.amount; });
  stage.On(Trigger::PinchBegin).Set([&] { pinching = true; });
  stage.On(Trigger::PinchEnd).Set([&] { pinching = false; });
  stage.On(Trigger::Wheel).Set([&](const ui::EventContext& wheel) { wheeled += wheel.amount; });

  Drag({100, 100}, {300, 100});
  Press({400, 100}, 1);
  Move({450, 100}, 1);
  EXPECT_TRUE(pinching);
  Input().MouseMove({600, 300});
  Input().MouseWheel(2);
  Release({450, 100}, 1);
  EXPECT_FALSE(pinching);
  EXPECT_FLOAT_EQ(swiped, 200);
  EXPECT_FLOAT_EQ(pinched, 0.5f);
  // The wheel's amount arrives with its sign turned round.
  EXPECT_EQ(wheeled, -2);
}

// The track runs from y 560 at the bottom up to 160, four units for one step of value, so 25 puts
// the grip at 560 - 100 = 460. Setting the value from code raises no event, and with jump off
// neither does a tap on the bare track.
TEST_F(Fingers, ASliderTellsOfThePlayersChangesOnly) {
  ui::Slider& zoom = Open(R"(<slider name="zoom" direction="up" size="60 400" jump="false" riders="readout">
                               <panel name="readout" size="20" left="70"/>
                               <panel name="bar" width="6"/><button name="grip" size="60"><icon/></button>
                             </slider>)")
                         .Child<ui::Slider>("zoom");
  int changes = 0;
  int releases = 0;
  zoom.On(Trigger::Changed).Set([&] { ++changes; });
  zoom.On(Trigger::Released).Set([&] { ++releases; });
  zoom.SetValue(25);
  EXPECT_EQ(Middle(zoom.Child("grip")), (Vec2{640, 460}));
  EXPECT_EQ(FrameOf(zoom.Child("bar")), (Rect{637, 460, 6, 100}));
  EXPECT_EQ(Middle(zoom.Child("readout")), (Vec2{690, 460}));
  Tap({640, 200});
  EXPECT_EQ(changes + releases, 0);

  // The grip is taken 20 units below its middle and keeps that distance. Rising by 200 units adds
  // 50 to the value, and the sideways movement doesn't count.
  Drag({640, 480}, {900, 280});  // taken off-centre, and wandering aside
  EXPECT_FLOAT_EQ(zoom.Value(), 75);
  Release({900, 0});
  // The finger goes far beyond the upper end, and the value stops at 100.
  EXPECT_EQ(zoom.Value(), 100);
  EXPECT_EQ(releases, 1);
  // Tells where the grip would be for a value other than the current one.
  EXPECT_EQ(zoom.GripPoint(25), (Vec2{640, 460}));
}

// The percentage is the share of the way from min to max: (129 - 100) / 100 gives 29%. It is
// written when the value changes and not in each frame, so a title set later stays.
TEST_F(Fingers, ABarWritesItsTitleButKeepsOneThatIsWrittenAfterwards) {
  ui::ProgressBar& bar =
      Open(R"(<progress name="xp" min="100" max="200"><image name="bar"/><text name="title"/></progress>)")
          .Child<ui::ProgressBar>("xp");
  bar.SetValue(129);
  EXPECT_EQ(bar.Title(), "29%");
  bar.SetTitle("own");
  Frames();
  EXPECT_EQ(bar.Title(), "own");

  SetPace(0);
  bar.TweenValue(500, 0.2f);
  Advance(0.3);
  // The value itself may pass the maximum of 200, but the bar's filling stops at 1.
  EXPECT_EQ(bar.Value(), 500);
  EXPECT_EQ(bar.Child<ui::Image>("bar").FillAmount(), 1);
}

TEST_F(Fingers, AToggleSwitchesAndItsChildrenFollow) {
  ui::Button& sound =
      Open(R"(<button name="sound" toggle="true" size="80"><icon name="tick" show="selected:1"/></button>)")
          .Child<ui::Button>("sound");
  std::vector<bool> ticks;
  // Looks at the tick from inside the handler, so the children must have followed the new state
  // before the event is raised. Selecting from code raises none, which leaves two entries for the
  // two taps.
  sound.On(Trigger::Changed).Set([&] { ticks.push_back(sound.Child("tick").IsShown()); });
  Tap(sound);
  Tap(sound);
  sound.SetSelected(true);
  EXPECT_THAT(ticks, ElementsAre(true, false));
}

TEST_F(Fingers, TheSecondTapOfADoubleOnePressesNothingNew) {
  ui::Panel& window =
      Open(R"(<button name="buy" skin="square" width="400"/><button name="start" skin="square" visible="false"/>
                              <button name="tab" size="60" right="0"/>)");
  ui::Panel& buy = window.Child("buy");
  ui::Panel& start = window.Child("start");
  int bought = 0;
  int started = 0;
  int turned = 0;
  buy.SetClick([&] { ++bought; });
  start.SetClick([&] { ++started; });
  window.Child("tab").SetClick([&] { ++turned; });
  Tap(buy);
  Tap(buy);
  EXPECT_EQ(bought, 2) << "what stays as it was may be tapped as fast as one can";

  // A price that is paid is followed by another one.
  buy.SetClick([&] {
    ++bought;
    // Called from within the click, it makes the button deaf to the next quick tap. The button
    // also has no touch point in the meantime, so a script can tell that it must wait.
    ui::DoubleTap::Guard();
  });
  Tap(buy);
  Tap(buy);
  EXPECT_EQ(bought, 3);
  EXPECT_FALSE(ui::TouchPointOf(buy));
  Tap(window.Child("tab"));
  EXPECT_EQ(turned, 1) << "everywhere else the player needn't wait";
  Advance(0.6);
  // Puts the two fingers near opposite ends of the 400 units, 195 to either side of the middle.
  // The guard must cover the whole button, not just the surroundings of the first tap.
  const Vec2 thumb{FrameOf(buy).width / 2 - 5, 0};
  Press(Middle(buy) - thumb, 0);
  Press(Middle(buy) + thumb, 1);
  Release(Middle(buy) - thumb, 0);
  Release(Middle(buy) + thumb, 1);
  EXPECT_EQ(bought, 4) << "two thumbs buy once, too";

  // This handler calls no guard. The start button appears in the same place under the finger, and
  // that alone must keep a quick second tap from pressing it until the time has passed.
  buy.SetClick([&] { start.SetVisible(true); });
  Advance(0.6);
  Tap(buy);
  Tap(start);
  EXPECT_EQ(started, 0);
  Advance(0.6);
  Tap(start);
  EXPECT_EQ(started, 1);
}
