/*
 * Plays the race through its windows, fingers and keys, and checks what a finished or abandoned
 * race pays and leaves behind. Taps are aimed at the real buttons and take effect as frames pass,
 * so a window has to be open before it is tapped. The results tests restart the game before they
 * count, because a reward must be saved and not just shown. The garage tests need no race and work
 * on the car levels and the token balance directly.
 */
#include <gmock/gmock.h>

#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioSource.h"
#include "engine/input/InputState.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/World.h"
#include "engine/ui/Ui.h"
#include "game/core/notifications/RacingZombieDead.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/RacingCarEntity.h"
#include "game/data/rows/RacingEntity.h"
#include "game/modes/racing/car/Fittings.h"
#include "game/modes/racing/windows/Garage.h"
#include "game/modes/racing/windows/RacingFightPanel.h"
#include "game/modes/racing/windows/RacingPauseWindow.h"
#include "game/progression/ItemManager.h"
#include "game/progression/VariousTimesManager.h"
#include "game/progression/modes/RacingCarMgr.h"
#include "game/progression/modes/RacingMgr.h"
#include "game/results/MissionExit.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/AgentSuccessWindow.h"
#include "game/ui/panels/GameTipWindow.h"
#include "game/ui/panels/MapPanel.h"
#include "game/ui/panels/RacingFightPanel.h"
#include "game/ui/panels/RacingPauseWindow.h"
#include "game/ui/panels/SuccessWindow.h"
#include "tests/modes/racing/EmptyRoad.h"

namespace {

using Dir = Steering::Dir;

// Turns the middle of a button into touch coordinates. The panel is dereferenced at once, so it
// must exist when this is called.
Vec2 TouchPointOf(PanelName::Id window, std::string_view button) {
  return Ui().RootToTouch(FairyUIManager::Instance().GetPanelObj(window)->Child(button).CenterIn(Ui().Root()));
}

// Uses finger 2, so fingers 0 and 1 can stay on the steering arrows meanwhile. Press and release
// each get a frame of their own, so a tap takes two frames.
void TapIn(GameTest& game, PanelName::Id window, std::string_view button) {
  const Vec2 point = TouchPointOf(window, button);
  Input().FingerDown(2, point);
  game.Frames();
  Input().FingerUp(2, point);
  game.Frames();
}

int Owned(ItemType type) { return ItemManager::Instance().GetItem(type); }

// Both arrows can be held at once and the one pressed last decides. Lifting it hands the steering
// back to the other finger, and only when both are up does the car go straight.
TEST(RaceHud, TheLaterThumbSteersAndLiftingEitherLeavesTheOther) {
  EmptyRoad road;
  const Vec2 left = TouchPointOf(PanelName::RacingFightPanel, "btn_leftarrow");
  const Vec2 right = TouchPointOf(PanelName::RacingFightPanel, "btn_rightarrow");
  const auto nextInput = [&] {
    road.game.Frames();
    return road.car.CurSteering().input;
  };
  Input().FingerDown(0, left);
  EXPECT_EQ(nextInput(), Dir::Left);
  Input().FingerDown(1, right);
  EXPECT_EQ(nextInput(), Dir::Right);
  Input().FingerUp(1, right);
  EXPECT_EQ(nextInput(), Dir::Left);
  // Both events fall into one frame: the right thumb returns and the left one leaves, and the
  // right one must win.
  Input().FingerDown(1, right);
  Input().FingerUp(0, left);
  EXPECT_EQ(nextInput(), Dir::Right);
  Input().FingerUp(1, right);
  EXPECT_EQ(nextInput(), Dir::Forward);

  Input().FingerDown(0, left);
  EXPECT_EQ(nextInput(), Dir::Left);
  Input().CancelTouches();
  EXPECT_EQ(nextInput(), Dir::Forward) << "a finger that is lost";
}

TEST(RaceHud, KeysSteerAndFireTheBurst) {
  EmptyRoad road;
  // One arrow key and one letter are tried, one for each direction, and letting go must straighten
  // the car in the next frame.
  for (const auto& [key, dir] : {std::pair(Key::Left, Dir::Left), {Key::D, Dir::Right}}) {
    Input().HoldKey(key, true);
    road.game.Frames();
    EXPECT_EQ(road.car.CurSteering().input, dir);
    Input().HoldKey(key, false);
    road.game.Frames();
    EXPECT_EQ(road.car.CurSteering().input, Dir::Forward);
  }
  // Fills the bar first, since a burst is paid for with energy.
  road.car.AddEnergy(road.car.maxEnergy);
  Input().KeyDown(Key::Space);
  road.game.Frames();
  EXPECT_TRUE(road.car.IsBursting());
}

// Finger 0 stays on the left arrow throughout, yet after the pause the car must run straight. The
// press on quit comes right after the one on continue and has to be ignored while the countdown
// runs.
TEST(RaceHud, APauseEndsTheTurnAndTheCountdownTakesNoOtherPress) {
  EmptyRoad road;
  Input().FingerDown(0, TouchPointOf(PanelName::RacingFightPanel, "btn_leftarrow"));
  TapIn(road.game, PanelName::RacingFightPanel, "btn_pause");
  road.game.Advance(1);
  TapIn(road.game, PanelName::RacingPauseWindow, "btn_continue");
  TapIn(road.game, PanelName::RacingPauseWindow, "btn_quit");
  road.game.Advance(2);
  // Two seconds after continue the race still waits, and one second later it runs, so the
  // countdown lasts between the two.
  EXPECT_EQ(road.race.CurMissionState(), MissionState::Paused);
  road.game.Advance(1);
  EXPECT_EQ(road.race.CurMissionState(), MissionState::Sniping);
  EXPECT_EQ(Time().Scale(), 1);
  EXPECT_EQ(road.car.CurSteering().input, Dir::Forward);
}

// The first road only counts how many frames the slow motion lasts. The second repeats the same
// jump and lets the tap on pause end in the very frame that would set the time back to 1. The
// pause must win and leave the scale at 0.
TEST(RaceHud, APauseInTheFrameThatEndsASlowMotionStopsTheTime) {
  const auto isSlow = [] { return Time().Scale() < 1; };
  // An ASSERT returns from the function it stands in, so this lambda must return nothing.
  const auto jump = [&](EmptyRoad& road) {
    road.SetAhead("ShangPo");
    ASSERT_TRUE(road.game.AdvanceUntil(isSlow, 3));
  };
  int frames = 0;
  {
    EmptyRoad road;
    jump(road);
    for (; isSlow(); ++frames) road.game.Frames();
  }
  EmptyRoad road;
  jump(road);
  // Stops two frames short, because the tap takes two itself. If the slow motion lasts 40 frames,
  // 38 pass here, the press falls into the 39th and the release into the 40th.
  road.game.Frames(frames - 2);
  TapIn(road.game, PanelName::RacingFightPanel, "btn_pause");
  EXPECT_EQ(road.race.CurMissionState(), MissionState::Paused);
  EXPECT_EQ(Time().Scale(), 0);
}

TEST(RaceHud, TheEngineRestsInAPauseAndIsNotHeardInTheNextMission) {
  EmptyRoad road;
  const AudioSource& engine = *road.car.Object().Find<AudioSource>();
  // The id is copied, so the voice can still be looked for when the car and its audio source are
  // gone.
  const uint64_t playing = engine.PlayId();
  // A voice that is paused still exists in the mixer, so it counts as heard only when it is not
  // paused.
  const auto isHeard = [playing] {
    return std::ranges::any_of(Audio().Voices(),
                               [&](const Voice& voice) { return voice.id == playing && !voice.paused; });
  };
  EXPECT_TRUE(isHeard());
  // Ends on Paused deliberately, since the window with the quit button is needed next.
  for (const MissionState state : {MissionState::Paused, MissionState::Sniping, MissionState::Paused}) {
    road.race.SetCurMissionState(state);
    road.game.Frames();
    EXPECT_EQ(isHeard(), state == MissionState::Sniping);
  }

  road.game.Advance(1);
  TapIn(road.game, PanelName::RacingPauseWindow, "btn_quit");
  road.game.Advance(4);
  road.game.PlayMission("Main_01_04");
  EXPECT_FALSE(isHeard());
  EXPECT_EQ(Time().Scale(), 1);
  EXPECT_EQ(Physics().gravity.y, -9.81f);
}

TEST(RaceHud, ARestartOfTheEndlessRoadTakesATicketOrNothingHappens) {
  EmptyRoad road;
  // The Ref becomes empty when the old race is destroyed. This tells the new race from the old
  // one, which a look at the mission state alone could not.
  const Ref<RacingCtrl> first = &road.race;
  first->SetCurMissionState(MissionState::Paused);
  const auto pause = FairyUIManager::Instance().GetPanel<RacingPauseWindow>(PanelName::RacingPauseWindow);
  // Without a ticket the restart must be refused and the race stay paused. With three, exactly one
  // is taken.
  ItemManager::Instance().SetItem(ItemType::Ticket, 0);
  pause->RestartGame();
  EXPECT_EQ(first->CurMissionState(), MissionState::Paused);

  ItemManager::Instance().SetItem(ItemType::Ticket, 3);
  pause->RestartGame();
  ASSERT_TRUE(road.game.AdvanceUntil([&] { return !first && MissionCtrl::CurrentState() == MissionState::Briefing; }));
  EXPECT_EQ(Owned(ItemType::Ticket), 2);
  EXPECT_FALSE(FairyUIManager::Instance().GetPanelVisible(PanelName::RacingFightPanel));
}

// A streak goes on as long as its box is shown: two seconds after the third kill the next one
// makes 4, but after three seconds the count begins again at 1.
TEST(RaceHud, AStreakEndsWithItsBoxAndTheBestCountsUpTo51) {
  EmptyRoad road;
  const auto kill = [&](int count) {
    for (int i = 0; i < count; ++i) EngineNotifications::RaiseRacingZombieDeadShow(1, {100, 100, 5}, 10);
    return road.race.fightPanel->GetChild<ui::Text>("com_kill/text_killnumber").GetText();
  };
  EXPECT_EQ(kill(3), "3");
  road.game.Advance(2);
  EXPECT_EQ(kill(1), "4");
  road.game.Advance(3);
  EXPECT_EQ(kill(1), "1");
  // KillHoldTime keeps the longest streak and not a time. The new streak of 1 leaves it at 4, and
  // the streak of 60 raises it no further than 51.
  EXPECT_EQ(road.race.KillHoldTime, 4);
  EXPECT_EQ(kill(59), "60");
  EXPECT_EQ(road.race.KillHoldTime, 51);
  road.game.Advance(2);
  EXPECT_EQ(road.race.fightPanel->GetChild("com_tips").ChildCount(), 0);
}

// The guide is started and the race left before it falls due. If it still came up it would stop
// the time in the menus, where it has no business.
TEST(RaceHud, AGuideThatFallsDueAfterTheRaceIsLeftStopsNoTime) {
  GameTest game;
  const RacingCtrl& race = StartRace(game, "Racing_01_01");
  // Clears the count of showings, so that the tip is not held back for having been seen before.
  VariousTimesManager::Instance().ResetGameTipTimes("tip038");
  race.fightPanel->CheckGuidDash();
  MissionExit::ToMenus(PanelName::MapPanel);
  game.Advance(3);
  EXPECT_EQ(Time().Scale(), 1);
  EXPECT_FALSE(FairyUIManager::Instance().GetPanelObj(PanelName::GameTipWindow));
}

// The same reward is paid by two routes, through SetComplete or by opening SuccessWindow, and both
// must give the same. The total is 770 tokens, 500 of them from the reward code, while the coins
// stay untouched.
TEST(RaceResults, ATrackPaysInItsOwnCurrencyWithItsStreakAtTheFinishOrInTheOlderWindow) {
  for (const bool inWindow : {false, true}) {
    SCOPED_TRACE(inWindow);
    GameTest game;
    RacingCtrl& race = StartRace(game, "Racing_01_02");
    // Works on a copy of the row, so the changed reward does not reach the shared configuration.
    RacingEntity row = *race.racingEntity;
    row.rewardCode = "Item_Token_500";
    race.racingEntity = &row;
    race.KillHoldTime = 10;
    const int coins = Owned(ItemType::Coin);
    const int tokens = Owned(ItemType::Token);
    // SetComplete returns nothing, so the other arm of the conditional has to be cast to void as
    // well.
    inWindow ? void(FairyUIManager::Instance().ShowPanelNew(PanelName::SuccessWindow)) : race.SetComplete();
    game.Restart();
    EXPECT_EQ(Owned(ItemType::Token) - tokens, 500 + 250 + 20);
    EXPECT_EQ(Owned(ItemType::Coin), coins);
    EXPECT_TRUE(RacingMgr::Instance().IsOpen(*ConfigManager::Instance().GetRacingEntity("Racing_02_01")));
  }
}

// The restart comes as soon as the state is Fail, with no window confirmed. The difference of
// exactly 170 tokens shows that they were saved by then and were not paid a second time on the
// next start.
TEST(RaceResults, AGameKilledAfterTheWreckHasTokensAndBestRunOnce) {
  EmptyRoad road;
  const int tokens = Owned(ItemType::Token);
  road.race.maxDis = 1234;
  road.race.killZombiesNormal = 3;
  road.race.killZombiesChase = 2;
  road.car.OnHurt(road.car.curHp, RacingCarCtrl::HurtType::Zombie);
  ASSERT_TRUE(road.game.AdvanceUntil([&] { return road.race.CurMissionState() == MissionState::Fail; }));
  road.game.Restart();
  road.game.Advance(3);
  EXPECT_EQ(Owned(ItemType::Token) - tokens, 170);
  // 1234 / 2 gives 617, and 3 x 10 and 2 x 30 for the zombies bring it to 707.
  EXPECT_EQ(RacingMgr::Instance().BestScore(), 707);
  EXPECT_EQ(RacingMgr::Instance().BestDis(), 1234);
}

// Buys until a purchase is refused. From 2999 tokens 1900 are spent to reach level 4, and the 1099
// left are one short of the 1100 that the last level costs.
TEST(GarageRules, EachLevelHasItsPriceAndTheTopNone) {
  GameTest game;
  const RacingCarEntity& car = *ConfigManager::Instance().GetRacingCarEntity("101");
  ItemManager::Instance().SetItem(ItemType::Token, 2999);
  while (Garage::BuyNext(car)) {
  }
  EXPECT_EQ(RacingCarMgr::Instance().GetLevel(car.id), 4);
  EXPECT_EQ(Owned(ItemType::Token), 1099);

  ItemManager::Instance().SetItem(ItemType::Token, 9100);
  EXPECT_TRUE(Garage::BuyNext(car));
  // At the top level the purchase is refused without taking anything, so the balance stays at
  // 8000.
  EXPECT_FALSE(Garage::BuyNext(car));
  EXPECT_EQ(Owned(ItemType::Token), 8000);
}

TEST(GarageRules, EachLevelAddsSomethingToSeeToEachCar) {
  GameTest game;
  RacingCarMgr& cars = RacingCarMgr::Instance();
  for (const RacingCarEntity& car : ConfigManager::Instance().lstRacingCarEntity) {
    for (int level = 0; level <= cars.GetMaxLevel(car.id); ++level) {
      // Every level gets a new body, as fittings mounted on the old one would be counted again.
      SceneObject& body = Objects().Create("Body");
      Fittings::Mount(body, car.id);
      // A car at level 0 carries no extra mesh and each level adds exactly one.
      EXPECT_EQ(std::ssize(body.FindAllBelow<MeshRenderer>()), level) << car.name;
      if (level < cars.GetMaxLevel(car.id)) cars.UpgradeCar(car.id);
    }
  }
}

}  // namespace
