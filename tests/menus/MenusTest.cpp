/*
 * Checks the menus from the first screen to the start of a mission: the map and its choices, the
 * windows that open over it, the status bar and the guide that lifts a button out of its window.
 * Progress, items and flags are mostly set before a screen is shown, because the tests ask what it
 * makes of them on opening. Tap and the finger calls go through touch input, while Click works on
 * a control directly, even when something lies over it. Many checks follow with no frame in
 * between and so ask for an effect at once.
 */
#include "tests/menus/Menus.h"

#include "engine/storage/Preferences.h"
#include "game/core/ConstsHelper.h"
#include "game/core/notifications/GetRewardShowAnimation.h"
#include "game/data/rows/MissionEntity.h"
#include "game/menus/ItemCounter.h"
#include "game/menus/ZhuangtaiWindow.h"
#include "game/menus/map/MapStops.h"
#include "game/mission/MainController.h"
#include "game/progression/VariousTimesManager.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/GuidPanel.h"
#include "game/ui/TweenAnimationManager.h"
#include "game/ui/panels/BOSSPanel.h"
#include "game/ui/panels/CountryWindow.h"
#include "game/ui/panels/GameTipWindow.h"
#include "game/ui/panels/HomePanel.h"
#include "game/ui/panels/LackItemWindow.h"
#include "game/ui/panels/MapPanel.h"
#include "game/ui/panels/StartPanel.h"
#include "game/ui/panels/TipWindow.h"
#include "game/ui/panels/ZhuangTaiLanWindow.h"
#include "game/ui/panels/ZhuangtaiWindow.h"
#include "game/ui/records/BossPanelItemBase.h"
#include "game/ui/records/CountryWindowItem.h"
#include "tests/support/AllocationCounter.h"

namespace {

using testing::HasSubstr;

constexpr PanelName::Id kMap = PanelName::MapPanel;
constexpr const char* kStart = "com_level/btn_start";

// The parameter is the number of missions already passed.
class FirstScreen : public Menus, public testing::WithParamInterface<int> {};

TEST_P(FirstScreen, IsTheOpeningMissionThatThePlayerIsAtOrElseHome) {
  const int passed = GetParam();
  PassUpTo(passed);
  VariousTimesManager::Instance().SetGameTipTimes("tip002");
  const int stamina = Stamina();
  windows.ShowPanelNew(PanelName::StartPanel);
  ASSERT_TRUE(AdvanceUntil([&] { return !windows.GetPanelObj(PanelName::StartPanel); }));
  AwaitArrival();

  // With one mission passed, the game must go straight into 1-2. With as many as kOpeningLevels,
  // it must show the home screen and have no MainController.
  const bool isHome = passed == CampaignRoute::kOpeningLevels;
  EXPECT_EQ(windows.PanelIsShow(PanelName::HomePanel), isHome);
  EXPECT_EQ(MainController::Instance ? MainController::Instance->missionEntity : nullptr,
            isHome ? nullptr : Mission(passed + 1));
  // A mission entered from the first screen costs no stamina, unlike one started on the map.
  EXPECT_EQ(Stamina(), stamina);
  EXPECT_EQ(windows.LastPvpPanel, PanelName::HomePanel);
}

INSTANTIATE_TEST_SUITE_P(Passed, FirstScreen, testing::Values(0, 1, 2, 3));

class Map : public Menus {
 protected:
  // Wins and weapon are set before the map opens, since it chooses its mission on opening.
  void OpenAfter(int passed) {
    PassUpTo(passed);
    WeaponManager::Instance().SelectWeapon("101");
    GoTo(kMap);
  }
  // Rows count from zero, so mission 1-5 is row 4.
  void TapLevel(int level) { Child<ui::List>(kMap, "list_level").Row(level - 1).Child("btn_level").Click(); }
  const std::string& Chosen() const { return TextOf(kMap, "com_level/text_stagenumber"); }
};

TEST_F(Map, HasRoadsOnWhichNoStopOrWheelCoversAnother) {
  constexpr int kStops = 40;
  constexpr int kFromWheelToWheel = 5;
  constexpr float kReach = 46 + 17;  // of the next mission's disc with its ring, and of another
  constexpr float kReachOfWheel = 22 + 17;
  for (int chapter = 1; chapter <= ConstsHelper::MaxChapterCount; ++chapter) {
    for (int level = 2; level <= kStops; ++level) {
      // Stopping below level compares each pair once, which makes 780 pairs in a chapter of 40
      // stops.
      for (int other = 1; other < level; ++other) {
        EXPECT_GT(Distance(MapStops::PlaceOf(chapter, level), MapStops::PlaceOf(chapter, other)), kReach)
            << chapter << "-" << level << " and " << other;
      }
    }
    // Wheels stand at every fifth level: 5, 10 and so on up to MaxLevelCount. Each is held against
    // all the stops, not just its neighbours.
    for (int level = kFromWheelToWheel; level <= ConstsHelper::MaxLevelCount; level += kFromWheelToWheel) {
      for (int other = 1; other <= kStops; ++other) {
        EXPECT_GT(Distance(MapStops::PlaceOfWheel(chapter, level), MapStops::PlaceOf(chapter, other)), kReachOfWheel)
            << "the wheel of " << chapter << "-" << level << " and " << other;
      }
    }
  }
}

TEST_F(Map, OpensOnTheNextMissionAndLetsOnlyOpenOnesBeChosen) {
  OpenAfter(3);
  EXPECT_EQ(Chosen(), "Mission 1-4");
  TapLevel(5);
  EXPECT_EQ(Chosen(), "Mission 1-4");
  // Row 1 is the second chapter. It is not open after three wins, so the choice has to stay where
  // it was.
  Child<ui::List>(kMap, "list_chapter").Row(1).Click();
  EXPECT_EQ(Chosen(), "Mission 1-4");
  TapLevel(2);
  EXPECT_EQ(Chosen(), "Mission 1-2");
}

TEST_F(Map, SkipsAMissionThatIsNotOpen) {
  // Changes the shared row itself, and does so before the map opens and looks for the next
  // mission.
  const_cast<MissionEntity*>(Mission(4))->open = false;
  OpenAfter(3);
  EXPECT_EQ(Chosen(), "Mission 1-5");
  TapLevel(4);
  EXPECT_EQ(Chosen(), "Mission 1-5");
}

TEST_F(Map, ShowsTheStepThatAWinHasMadeUntilATouchEndsIt) {
  // The pages of the status controller are in the order of LevelStatus, so a page number can be
  // compared with the enum.
  const auto stopIs = [this](int level, LevelStatus status) {
    return Child<ui::List>(kMap, "list_level").Row(level - 1).GetController("status").Page() ==
           static_cast<int>(status);
  };
  OpenAfter(3);
  EXPECT_TRUE(stopIs(4, LevelStatus::Next));
  for (const int won : {4, 5}) {
    windows.HidePanelNew(kMap);
    // The win is recorded while the map is hidden. When shown again, the map starts from the old
    // picture, with the won mission still Next and the one after it Locked, and then moves on.
    MissionsManager::Instance().RegisterMainPass(Mission(won)->id);
    windows.ShowPanelNew(kMap);
    EXPECT_TRUE(stopIs(won, LevelStatus::Next));
    EXPECT_TRUE(stopIs(won + 1, LevelStatus::Locked));
    // The first round lets the step run out by itself in two seconds. The second ends it early
    // with a touch in the corner, away from the buttons.
    if (won == 4) {
      Advance(2);
    } else {
      Input().FingerDown(0, {1, 1});
      Frames();
      Input().FingerUp(0, {1, 1});
      Frames();
    }
    EXPECT_TRUE(stopIs(won, LevelStatus::Passed));
    EXPECT_TRUE(stopIs(won + 1, LevelStatus::Next));
  }
}

// The chapter's other missions stay in reach beside him, and a second tap opens his file.
TEST_F(Map, HasTheNextBossOnItAndOpensOnHimWhenHeIsDue) {
  OpenAfter(19);
  windows.HidePanelNew(kMap);
  // Set between hiding and showing, so that the map opens on the boss instead of on mission 1-20.
  windows.uiType = SelectType::Boss;
  windows.ShowPanelNew(kMap);
  EXPECT_EQ(Chosen(), "Wanted: Bertram Hask");
  TapLevel(20);
  EXPECT_EQ(Chosen(), "Mission 1-20");
  // The boss is reached through btn_hideout. The first click moves the choice from 1-20 back to
  // him, and the second opens BOSSPanel.
  Child(kMap, "btn_hideout").Click();
  EXPECT_EQ(Chosen(), "Wanted: Bertram Hask");
  EXPECT_FALSE(windows.PanelIsShow(PanelName::BOSSPanel));
  Child(kMap, "btn_hideout").Click();
  EXPECT_TRUE(windows.PanelIsShow(PanelName::BOSSPanel));
}

TEST_F(Map, ItsArrowChoosesTheMissionToWhichItLeads) {
  OpenAfter(5);
  TapLevel(3);
  // After five wins the arrow leads to 1-6, whichever mission is chosen at the time.
  Child(kMap, "btn_find").Click();
  EXPECT_EQ(Chosen(), "Mission 1-6");
}

TEST_F(Map, AnnouncesANewChapterAndThenShowsItUntilATouch) {
  const auto isShown = [this] { return windows.GetPanelObj(kMap)->GetController("opening").Page() == 1; };
  windows.SetNewChapterTip();
  OpenAfter(3);
  EXPECT_TRUE(windows.PanelIsShow(PanelName::GameTipWindow));
  // The opening must outlast these four seconds because the tip lies over it. Once the tip is gone
  // it still stays until it is touched.
  Advance(4);
  EXPECT_TRUE(isShown()) << "it waits for the tip to be read";
  windows.DestroyPanel(PanelName::GameTipWindow);
  Advance(0.5f);
  EXPECT_TRUE(isShown());
  Tap(kMap, "com_opening");
  EXPECT_FALSE(isShown());
}

TEST_F(Map, CelebratesTwoUnseenVictoriesOverBossesOneAfterTheOther) {
  // Both wins are recorded before the map first opens, so neither has been celebrated yet.
  for (const int boss : {36, 37}) MissionsManager::Instance().RegisterMainPass(Mission(boss)->id);
  OpenAfter(5);
  for (const int boss : {36, 37}) {
    // An ASSERT, because the next line reads the record of the panel.
    ASSERT_TRUE(windows.PanelIsShow(PanelName::BOSSPanel));
    EXPECT_EQ(windows.LastRecord<BossPanelItemBase>(PanelName::BOSSPanel)->curlevel, boss);
    Advance(4);
    Tap(PanelName::BOSSPanel, "btn_continue");
    Advance(1);
  }
  EXPECT_FALSE(windows.PanelIsShow(PanelName::BOSSPanel));
}

TEST_F(Map, AStartIsPaidAndLoadedOnceHoweverOftenItIsPressed) {
  OpenAfter(3);
  const int stamina = Stamina();
  Tap(kMap, kStart);
  Tap(kMap, kStart);
  // The start has been accepted but the load has not been seen yet. Losing the status bar window
  // at this point must not keep it from coming.
  windows.DestroyPanel(PanelName::ZhuangTaiLanWindow);
  ASSERT_TRUE(AdvanceUntil(&LoadingSceneManager::IsLoading));
  // A third press, sent straight to the button while the load is running.
  Child(kMap, kStart).Click();
  AwaitArrival();

  // Three presses cost one stamina.
  EXPECT_EQ(Stamina(), stamina - 1);
  // Watches for one more second and expects no load to begin in it.
  EXPECT_FALSE(AdvanceUntil(&LoadingSceneManager::IsLoading, 1)) << "a second load";
  EXPECT_EQ(MainController::Instance->missionEntity, Mission(4));
  EXPECT_EQ(MissionsManager::Instance().chooseChapterAndLevel, "1_4");
}

TEST_F(Map, WithoutStaminaNothingStartsUntilThereIsSome) {
  OpenAfter(3);
  ItemManager::Instance().SetItem(ItemType::Power, 0);
  Tap(kMap, kStart);
  Advance(1);
  EXPECT_FALSE(LoadingSceneManager::IsLoading());
  // Either window will do as an answer to the lack of stamina.
  EXPECT_TRUE(windows.PanelIsShow(PanelName::TipWindow) || windows.PanelIsShow(PanelName::LackItemWindow));

  ItemManager::Instance().SetItem(ItemType::Power, 1);
  // Clicked directly, since the window from the first try may still lie over the button.
  Child(kMap, kStart).Click();
  EXPECT_TRUE(AdvanceUntil(&LoadingSceneManager::IsLoading));
}

TEST_F(Menus, TheChoiceOfAFlagRunsItsCloseActionOnceHoweverItEnds) {
  static constexpr PanelName::Id kFlags = PanelName::CountryWindow;
  // Four ways to end the window: its close button, the choice of a flag, hiding it and destroying
  // it.
  const std::function<void()> endings[] = {
      [this] { Tap(kFlags, "box/btn_close"); },
      [this] { Child<ui::List>(kFlags, "box/list_country").Row(1).Click(); },
      [this] { windows.HidePanelNew(kFlags); },
      [this] { windows.DestroyPanel(kFlags); },
  };
  for (const auto& end : endings) {
    int runs = 0;
    const auto item = std::make_shared<CountryWindowItem>();
    item->closeAction = [&runs] { ++runs; };
    windows.ShowPanelNew(kFlags, item);
    Advance(1);
    end();
    Advance(1);
    EXPECT_EQ(runs, 1);
    // Hiding everything afterwards must not run the action again. It happens inside the loop
    // because the action refers to runs, which ends with each round.
    windows.HideAllGameOutPanel();
    Frames();
    EXPECT_EQ(runs, 1);
  }
}

TEST_F(Menus, TheHomeScreenAllocatesNothingInAQuietFrame) {
  GoTo(PanelName::HomePanel);
  // Made after GoTo has let the screen settle for a second, so that loading and opening are not
  // counted.
  const AllocationCounter allocations;
  Frames(10);
  EXPECT_EQ(allocations.Count(), 0);
}

TEST_F(Menus, TheStatusBarCountsARewardInAndLetsItFly) {
  ItemManager::Instance().SetItem(ItemType::Coin, 1500);
  // Of the 1,500 coins, 500 are noted as not yet counted in, so the bar begins at 1,000.
  Prefs().SetInt(ItemCounter::UncountedKey(ItemType::Coin), 500);
  windows.ShowPanelNew(PanelName::ZhuangTaiLanWindow);
  EXPECT_EQ(TextOf(PanelName::ZhuangtaiWindow, "com_Coin/title"), "1,000");

  std::vector<RewardShowItem>& waiting = TweenAnimationManager::Instance().showitemList;
  waiting.push_back({500, {640, 360}, ItemType::Coin, "goods/coin_1"});
  EngineNotifications::RaiseGetShowRewardAnimtion();
  // The flier must exist as soon as the notification has been raised. The Ref later shows that it
  // was destroyed.
  const Ref<ui::Object> flier = &Child(PanelName::ZhuangtaiWindow, "flier");
  // The flier begins to fade when it has arrived, so at this moment its centre must lie on the
  // coin icon.
  ASSERT_TRUE(AdvanceUntil([&] { return flier->Alpha() < 1; }));
  EXPECT_LT(
      Distance(flier->CenterIn(Ui().Root()), Child(PanelName::ZhuangtaiWindow, "com_Coin/icon").CenterIn(Ui().Root())),
      1);

  Advance(1);
  EXPECT_FALSE(flier);
  EXPECT_TRUE(waiting.empty());
  EXPECT_EQ(TextOf(PanelName::ZhuangtaiWindow, "com_Coin/title"), "1,500");
  // The note is cleared once the reward is counted, or the bar would hold back the 500 again next
  // time.
  EXPECT_EQ(Prefs().GetInt(ItemCounter::UncountedKey(ItemType::Coin), 0), 0);
}

class Guide : public Menus {
 protected:
  Guide() {
    windows.ShowPanelNew(PanelName::HomePanel);
    Advance(1);
    button = &Child(PanelName::HomePanel, "com_mission/btn_play");
    home = button->Parent();
    // Taken before the guide lifts the button out of its parent, because it must return to the
    // same place among its siblings.
    index = home->IndexOfChild(*button);
    GuidManager::Instance().ShowGuidPanel_New(*button);
    Frames();
  }

  void TapAt(Vec2 point) {
    Input().FingerDown(0, Ui().RootToTouch(point));
    Frames();
    Input().FingerUp(0, Ui().RootToTouch(point));
    Frames();
  }
  // While the button is lifted, its old parent does not have it at this index. Both Refs must
  // still be alive when this is called.
  bool IsOver() const { return !GuidPanel::instance && home->IndexOfChild(*button) == index; }

  Ref<ui::Panel> button;
  Ref<ui::Panel> home;
  int index = 0;
};

TEST_F(Guide, TheLiftedButtonWorksWhileTimeStandsStillAndIsPutBack) {
  SetPace(0);
  int presses = 0;
  // Puts a counter in place of the button's own action, so that a press doesn't start a mission.
  button->SetClick([&] { ++presses; });
  TapAt(button->CenterIn(Ui().Root()));
  EXPECT_EQ(presses, 1);
  // A press on the lifted button does not end the guide by itself.
  EXPECT_FALSE(IsOver());

  GuidManager::Instance().HideGuidPanel_New();
  // A second call with no guide left must change nothing, and the button has to keep its place.
  GuidManager::Instance().HideGuidPanel_New();
  EXPECT_TRUE(IsOver());
}

TEST_F(Guide, EndsAtTheThirdTapBesideTheButton) {
  TapAt({300, 300});
  TapAt({300, 300});
  // Two taps beside the button are forgiven, and the third ends the guide.
  EXPECT_FALSE(IsOver());
  TapAt({300, 300});
  EXPECT_TRUE(IsOver());
}

TEST_F(Guide, EndsWhenTheButtonsWindowIsHiddenOrDestroyed) {
  windows.HidePanelNew(PanelName::HomePanel);
  Frames();
  EXPECT_TRUE(IsOver());

  windows.ShowPanelNew(PanelName::HomePanel);
  GuidManager::Instance().ShowGuidPanel_New(*button);
  // The button is out of its window at this moment and must be destroyed with it all the same.
  // IsOver can't be asked here, as it would reach through Refs that are gone.
  windows.DestroyPanel(PanelName::HomePanel);
  Frames();
  EXPECT_FALSE(GuidPanel::instance);
  EXPECT_FALSE(button);
}

TEST_F(Menus, AMissingTipDoesNotStopATutorial) {
  bool wentOn = false;
  // The action must run within the call although there is no such tip, and exactly one error must
  // name it.
  GuidManager::Instance().ShowGameTipWindow("tip999", [&] { wentOn = true; });
  EXPECT_TRUE(wentOn);
  EXPECT_THAT(TakeErrors(), testing::ElementsAre(HasSubstr("tip999")));
}

}  // namespace
