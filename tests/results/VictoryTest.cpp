/*
 * Plays missions to their end and checks what a win pays, records and opens next, in the newer
 * result window, the classic ones, the level-up window and the chapter posters. The ResultWindows
 * fixture wins or plays a mission, taps buttons and lets game time pass, and the tests then read
 * coins, panel texts and the count of loads. The state lives in the managers' singletons, so the
 * steps and table cases within a test build on each other and their order matters. Two plain tests
 * cover the payout sum and the collecting of tasks.
 */
#include "engine/render/RenderWorld.h"
#include "game/core/GameManager.h"
#include "game/data/rows/MissionEntity.h"
#include "game/data/rows/WantedManEntity.h"
#include "game/player/cameras/CameraPlayer.h"
#include "game/progression/PlayerRoleMgr.h"
#include "game/progression/TaskMgr.h"
#include "game/progression/VariousTimesManager.h"
#include "game/progression/WeekTaskMgr.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/panels/BlueWeaponRecomWindow.h"
#include "game/ui/panels/CGMaskPanel.h"
#include "game/ui/panels/ChapterOverPanel.h"
#include "game/ui/panels/ChapterStartPanel.h"
#include "game/ui/panels/FightPanel.h"
#include "game/ui/panels/HomePanel.h"
#include "game/ui/panels/LevelUpPanel.h"
#include "game/ui/panels/MapPanel.h"
#include "game/ui/panels/NewVictoryPanel.h"
#include "game/ui/panels/SuccessWindow.h"
#include "game/ui/panels/VictoryPanel.h"
#include "game/ui/records/LevelUpItem.h"
#include "tests/results/ResultWindows.h"

namespace {

using Victory = ResultWindows;

constexpr double kVideoSeconds = 6;
constexpr const char* kCounter = "com_rewards/label_coins/text_bumber";

// A reward of 100 with one extra task won makes 100 + 50 + 20 = 170, and a lead's bonus of 10
// percent is taken from that whole sum, hence 17.
TEST(Payout, AddsHalfAgainTheTasksAndTheLeadsIncome) {
  EXPECT_EQ(Payout::Of({.reward = 100, .extraTasksWon = 1}).Total(), 170);
  EXPECT_EQ(Payout::Of({.reward = 100, .extraTasksWon = 1}, 10).OfLead(), 17);
  // Halfway goes to the even coin: 169.5 and 166.5.
  EXPECT_EQ(Payout::Of({.reward = 67, .extraTasksWon = 1}, 50).Total(), 170);
  // 74 + 37 = 111, and half of 111 on top makes 166.5, which rounding half up would turn into 167.
  // The line before starts from 67 + 33 + 13 = 113, with the fractions of the shares dropped.
  EXPECT_EQ(Payout::Of({.reward = 74, .extraTasksWon = 0}, 50).Total(), 166);
}

// The same mission is won twice: the first win pays in full and gives 1 experience, the second
// pays a reduced reward and brings the new level.
TEST_F(Victory, PaysAndRecordsAtOnceAndLessTheSecondTime) {
  PassUpTo(3);
  const int before = Coins();
  Win("Main_01_04");
  // The reward, half of it again, and a fifth of it for the single extra task won.
  const int paid = 1050 + 525 + 210;
  EXPECT_EQ(Coins(), before + paid);
  EXPECT_EQ(TextOf(PanelName::NewVictoryPanel, kCounter), "+1,785");
  // Just one of the two extra goals was won, the one behind the 210 above, so their pages must
  // differ.
  EXPECT_EQ(PageOf(PanelName::NewVictoryPanel, "com_confirmgoal/label_goal2", "completeType"), 0);
  EXPECT_EQ(PageOf(PanelName::NewVictoryPanel, "com_confirmgoal/label_goal3", "completeType"), 1);
  EXPECT_TRUE(MissionsManager::Instance().CheckMissionPass(1, 4));
  EXPECT_EQ(GameManager::Instance().NowPlayerExp(), 1);
  EXPECT_FALSE(Child(PanelName::NewVictoryPanel, "btn_ads").IsShown());
  EXPECT_FALSE(windows.GetPanelVisible(PanelName::LevelUpPanel));

  Win("Main_01_04");
  const int again = Coins() - before - paid;
  // The reduction applies to the bare reward, as a whole percentage with the fraction dropped,
  // before the half and the task's share are added.
  EXPECT_EQ(again,
            Payout::Of({.reward = 1050 * QZSDKManager::Instance().rewardReduce / 100, .extraTasksWon = 1}).Total());
  EXPECT_LT(again, paid);
  // One sees the coins before the new level covers them.
  EXPECT_FALSE(windows.GetPanelVisible(PanelName::LevelUpPanel));
  Advance(1.5);
  ASSERT_TRUE(windows.GetPanelVisible(PanelName::LevelUpPanel));

  // The level's window keeps touches from this one until it has gone.
  Child<ui::List>(PanelName::LevelUpPanel, "list_reward").Row(0).Child("btn_receive").Click();
  Tap(PanelName::NewVictoryPanel, "btn_continue");
  EXPECT_EQ(loads, 0);
}

TEST_F(Victory, StandsBeforeTheSkylineAndLeavesNoCameraBehind) {
  // A camera that draws to a texture or as an overlay counts as minus infinity, so the maximum is
  // the ordinary camera with the greatest depth.
  const auto topmost = [] {
    return std::ranges::max(Rendering().Cameras(), {}, [](const Camera* camera) {
      return camera->targetTexture || camera->overlay ? -kInfinity : camera->depth;
    });
  };
  PassUpTo(3);
  Win("Main_01_04");
  ASSERT_TRUE(CameraPlayer::Instance);
  // Held as a Ref because it turns empty once the camera is destroyed, which the last check of
  // this test relies on.
  const Ref<Camera> backdrop = topmost();
  EXPECT_FALSE(backdrop->Object().Find<CameraBase>());
  EXPECT_LT(Distance(backdrop->Object().Position(), CameraPlayer::Instance->Object().Position()), 0.01f);
  // A point ahead at the camera's own height marks the horizon, which must stay below three
  // quarters of the view's height.
  const Vec3 horizon = backdrop->Object().Position() + Flat(backdrop->Object().Forward());
  EXPECT_LT(backdrop->WorldToViewportPoint(horizon).y, 0.75f);

  windows.HidePanelNew(PanelName::NewVictoryPanel);
  Advance(1);
  EXPECT_FALSE(backdrop);
}

// The day's first win only uses up the turn without an offer; the second one shows the video
// button, which goes away after use.
TEST_F(Victory, EverySecondWinOfADayCanBeDoubledOnce) {
  PassUpTo(3);
  GameManager::Instance().SetPlayerLevel(30);
  Win("Main_01_05");
  const int before = Coins();
  Win("Main_01_04");
  Tap(PanelName::NewVictoryPanel, "btn_ads");
  Advance(kVideoSeconds + 1);
  // The payout of 1050 + 525 + 210 = 1785 came with the win, and the video adds the same amount
  // once more.
  EXPECT_EQ(Coins(), before + 2 * 1785);
  EXPECT_EQ(TextOf(PanelName::NewVictoryPanel, kCounter), "+3,570");
  EXPECT_FALSE(Child(PanelName::NewVictoryPanel, "btn_ads").IsShown());
}

// The first wins of missions 1 and 2 lead straight into the next mission. Mission 3 leads home the
// first time and to the map when won again, and mission 6 does the same.
TEST_F(Victory, LeadsThroughTheOpeningThenHomeAndLaterToTheMap) {
  struct Case {
    int won;
    int nextMission;  // 0: the menus
    PanelName::Id menu = PanelName::MapPanel;
  };
  VariousTimesManager::Instance().SetGameTipTimes("tip003");
  GameManager::Instance().SetPlayerLevel(30);
  // The sequence matters: mission 1 appears again after mission 3 and now leads to the map, no
  // longer to mission 2.
  for (const Case& step :
       {Case{1, 2}, {2, 3}, {3, 0, PanelName::HomePanel}, {3, 0}, {1, 0}, {6, 0, PanelName::HomePanel}, {6, 0}}) {
    SCOPED_TRACE(step.won);
    Win(Mission(step.won)->id);
    // Cleared after the win, so that only loads requested by the button are counted.
    loads = 0;
    const Ref<ui::Object> button = &Child(PanelName::NewVictoryPanel, "btn_continue");
    button->Click();
    // A second click in the same frame must not request a second load.
    button->Click();
    EXPECT_EQ(loads, 1);
    const LoadingSceneManager& loader = LoadingSceneManager::Instance();
    // A load that isn't a scene counts as no mission, which has to equal Mission(0) for the cases
    // that end in the menus.
    EXPECT_EQ(loader.loadType == SceneLoadType::Scene ? Playing() : nullptr, Mission(step.nextMission));
    if (step.nextMission == 0) {
      EXPECT_EQ(loader.panelName, step.menu);
    }
    DropLoad();
  }
}

TEST_F(Victory, RecommendsADiamondWeaponWithinReachAtTheMilestonesOfTheNewestChapter) {
  GameManager::Instance().SetPlayerLevel(30);
  struct Case {
    const char* mission;
    int diamonds;
    bool offers;
  };
  // With 200 diamonds the offer comes after 01_10, but neither after 01_09 nor after 02_05, so the
  // sum alone doesn't decide it.
  for (const auto& [mission, diamonds, offers] : {Case{"Main_01_05", 100, false},
                                                  {"Main_01_09", 200, false},
                                                  {"Main_01_10", 200, true},
                                                  {"Main_02_05", 200, false}}) {
    SCOPED_TRACE(mission);
    ItemManager::Instance().SetItem(ItemType::Diamond, diamonds);
    Win(mission);
    Advance(3);
    EXPECT_FALSE(windows.PanelIsShow(PanelName::BlueWeaponRecomWindow)) << "covers the result";
    loads = 0;
    Tap(PanelName::NewVictoryPanel, "btn_continue");
    // The offer appears only on leaving the result; quitting it then continues the way that the
    // first tap began, without another tap on the result.
    EXPECT_EQ(windows.PanelIsShow(PanelName::BlueWeaponRecomWindow), offers);
    if (offers) {
      Advance(1);
      Tap(PanelName::BlueWeaponRecomWindow, "label_recomwindow/btn_quit");
    }
    EXPECT_EQ(loads, 1) << "one tap leads on, with an offer or without";
    DropLoad();
  }
}

// The order under test is result window, cut scene, then a single load of the map.
TEST_F(Victory, AClosingCutSceneComesBeforeTheMap) {
  GameManager::Instance().SetPlayerLevel(30);
  Win("Main_01_40");

  Tap(PanelName::NewVictoryPanel, "btn_continue");
  ASSERT_TRUE(AdvanceUntil([this] { return windows.GetPanelVisible(PanelName::CGMaskPanel); }));
  EXPECT_FALSE(windows.GetPanelVisible(PanelName::NewVictoryPanel)) << "it would cover the first pictures";
  Advance(5);
  // The mission is already torn down while the cut scene runs, yet nothing may load until it has
  // ended.
  EXPECT_FALSE(MainController::Instance);
  EXPECT_EQ(loads, 0);
  EXPECT_TRUE(AdvanceUntil([this] { return loads == 1; }, 60));
  EXPECT_EQ(LoadingSceneManager::Instance().panelName, PanelName::MapPanel);
}

// With a role id that names no role, the window must still come up and offer a way on.
TEST_F(Victory, GoesOnWithoutTheLeadsModel) {
  PlayerRoleMgr::Instance().curPlayerId = "nobody";
  Win("Main_01_04");
  EXPECT_TRUE(Child(PanelName::NewVictoryPanel, "btn_continue").IsReachable());
}

// Two clicks in one frame must pay once: the reward flag is down right after them, with no time
// advanced, and the diamonds rise by 10, not 20.
TEST_F(Victory, ALevelsRewardIsMarkedAsTakenInTheFrameThatPaysIt) {
  GameManager& player = GameManager::Instance();
  player.AddExp(player.GetNeedExp());
  // Below the cap, so that the refill by the reward can be seen.
  SetStamina(3);
  const int diamonds = ItemManager::Instance().GetItem(ItemType::Diamond);
  windows.ShowPanelNew(PanelName::LevelUpPanel);
  Advance(1);
  ASSERT_EQ(Child<ui::List>(PanelName::LevelUpPanel, "list_reward").Count(), 1);

  ui::Object& claim = Child<ui::List>(PanelName::LevelUpPanel, "list_reward").Row(0).Child("btn_receive");
  claim.Click();
  claim.Click();
  EXPECT_FALSE(player.UpgradeReward());
  EXPECT_EQ(ItemManager::Instance().GetItem(ItemType::Diamond), diamonds + 10);
  EXPECT_EQ(Stamina(), QZSDKManager::Instance().powerCap);
}

// The click alone pays nothing; the 210 tokens arrive doubled, as 420, when the video ends.
// Stamina of 40 must be neither cut down nor raised by the reward.
TEST_F(Victory, AVideoDoublesALevelsRewardAndLeavesSpareStamina) {
  SetStamina(40);
  const int tokens = ItemManager::Instance().GetItem(ItemType::Token);
  windows.ShowPanelNew(PanelName::LevelUpPanel, std::make_shared<LevelUpItem>(6));
  Child<ui::List>(PanelName::LevelUpPanel, "list_reward").Row(1).Child("btn_ads").Click();
  EXPECT_EQ(ItemManager::Instance().GetItem(ItemType::Token), tokens);
  Advance(kVideoSeconds);
  EXPECT_EQ(ItemManager::Instance().GetItem(ItemType::Token), tokens + 2 * 210);
  EXPECT_EQ(Stamina(), 40);
}

// SuccessWindow adds a bonus for kills and shows the sum, while VictoryPanel is checked for its
// payment and for recording the pass.
TEST_F(Victory, TheClassicWindowsPayByTheirOwnRules) {
  PassUpTo(3);
  Play("Main_01_04");
  const auto card = std::make_shared<SettlementAddition>();
  card->value = 50;
  MainController::Instance->CardEquiped = card;
  MainController::Instance->HeadKillNum = 2;
  MainController::Instance->PropKillNum = 1;
  int before = Coins();
  windows.ShowPanelNew(PanelName::SuccessWindow);
  Advance(2);
  // 1575 is 1050 + 525. The card's 50 percent of that is 787.5, paid as 787, and the two head
  // kills and one prop kill bring 30, which makes 2,392.
  EXPECT_EQ(Coins() - before, 1575 + 787 + 30);
  EXPECT_EQ(TextOf(PanelName::SuccessWindow, "text_get"), "+2,392");

  Play("Main_01_05");
  // The card belongs to the running mission's controller, so it is put on again after each Play.
  MainController::Instance->CardEquiped = card;
  before = Coins();
  windows.ShowPanelNew(PanelName::VictoryPanel);
  Advance(1);
  EXPECT_EQ(Coins() - before, 1080 + 540);
  EXPECT_TRUE(MissionsManager::Instance().CheckMissionPass(1, 5));
}

// Follows the chain from the success window over the finished chapter's poster to the next
// chapter's, which loads on without a click. A next wanted man who is unknown shows question marks
// as his price.
TEST_F(Victory, AfterAWantedManTheClassicWindowShowsHisPosterAndThoseOfTheNextChapter) {
  struct Case {
    const char* mission;
    const char* nextWanted;  // empty: unknown
  };
  for (const auto& [mission, nextWanted] : {Case{"Main_01_39", "1010"}, Case{"Main_04_39", ""}}) {
    SCOPED_TRACE(mission);
    const ConfigManager& tables = ConfigManager::Instance();
    Play(mission);
    windows.ShowPanelNew(PanelName::SuccessWindow);
    Advance(2);
    const int loadsBefore = loads;
    Child(PanelName::SuccessWindow, "btn_next").Click();
    Await(PanelName::ChapterOverPanel);
    EXPECT_EQ(TextOf(PanelName::ChapterOverPanel, "com_info/text_price"),
              tables.GetWantedManEntity(tables.GetMissionEntity(mission)->wantedManId)->money);

    Child(PanelName::ChapterOverPanel, "btn_next").Click();
    Await(PanelName::ChapterStartPanel);
    EXPECT_EQ(TextOf(PanelName::ChapterStartPanel, "com_info1/text_price"),
              *nextWanted ? tables.GetWantedManEntity(nextWanted)->money : "???");
    // Neither poster may start the load early; it comes only after the second one has been on
    // show.
    EXPECT_EQ(loads, loadsBefore);
    ASSERT_TRUE(AdvanceUntil([&] { return loads > loadsBefore; }));
    EXPECT_FALSE(windows.GetPanelVisible(PanelName::ChapterOverPanel) ||
                 windows.GetPanelVisible(PanelName::ChapterStartPanel));
    DropLoad();
  }
}

// Between the verdict and the result window the fight panel itself stays visible, but its fire
// button must be gone, so the player can't shoot on.
TEST_F(Victory, TheVerdictTakesTheControlsAwayBeforeTheWindowComes) {
  Play("Main_01_04");
  EXPECT_TRUE(Child(PanelName::FightPanel, "FightLable/btn_fire").IsShown());
  ShootInTheHead("Mark");
  ASSERT_TRUE(AdvanceUntil([] { return State() == MissionState::Pass; }));
  EXPECT_TRUE(windows.GetPanelVisible(PanelName::FightPanel));
  EXPECT_FALSE(Child(PanelName::FightPanel, "FightLable/btn_fire").IsShown());
}

// Collect returns the points it gave, and 0 for a task that is unreached or already collected,
// which must still hold after a restart.
TEST(Tasks, AreCollectedOnceAndOnlyWhenReached) {
  GameTest game;
  // A few frames let the start of the game count as the login that the first task asks for.
  game.Frames(4);
  constexpr size_t kLogin = 0;
  constexpr size_t kVideo = 1;
  EXPECT_EQ(TaskMgr::Instance().Collect(kVideo), 0);
  EXPECT_GT(TaskMgr::Instance().Collect(kLogin), 0);

  const WeekTaskData weekly = WeekTaskMgr::Instance().GetWeekTaskDatas().weekTaskDataList.at(1);
  EXPECT_EQ(WeekTaskMgr::Instance().Collect(1, 0), 0);
  // Registers exactly the first stage's target, so that stage pays while the second still gives 0.
  TaskMgr::Instance().RegisterTask(weekly.taskType, weekly.taskStatusList.at(0).target);
  EXPECT_EQ(WeekTaskMgr::Instance().Collect(1, 0), weekly.point);
  EXPECT_EQ(WeekTaskMgr::Instance().Collect(1, 1), 0);

  game.Restart();
  EXPECT_EQ(TaskMgr::Instance().Collect(kLogin), 0);
  EXPECT_EQ(WeekTaskMgr::Instance().Collect(1, 0), 0);
}

}  // namespace
