/*
 * Tests daily rewards through the managers and the real windows together: sign-in, the pass, its
 * tasks, mail, the jackpot and what is paid late. A test typically sets up progress in the
 * managers, moves the game clock, lets time or frames run, and compares item counts with those it
 * read beforehand. The managers are reached through Instance(), so a window and a test see the
 * same state. Reward popups are destroyed between steps, so that a later check meets only what the
 * later step opened.
 */
#include "game/activities/pass/PassTask.h"
#include "game/core/GameManager.h"
#include "game/core/TimeMgr.h"
#include "game/data/rows/PermitEntity.h"
#include "game/menus/mail/MailActions.h"
#include "game/progression/ItemManager.h"
#include "game/progression/TaskMgr.h"
#include "game/progression/WeekTaskMgr.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/daily/LateRewards.h"
#include "game/progression/daily/MailMgr.h"
#include "game/progression/daily/PermitManager.h"
#include "game/progression/daily/SevenDayManager.h"
#include "game/progression/home/HomeManager.h"
#include "game/progression/luck/LotteryManager.h"
#include "game/progression/modes/RankMgr.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/panels/BuyBgWindow.h"
#include "game/ui/panels/ChrisDaySevenPanel.h"
#include "game/ui/panels/DaySevenPanel.h"
#include "game/ui/panels/GamePassPanel.h"
#include "game/ui/panels/GetRewardPanel.h"
#include "game/ui/panels/GetRewardWindow.h"
#include "game/ui/panels/GunPanel.h"
#include "game/ui/panels/HomePanel.h"
#include "game/ui/panels/MapPanel.h"
#include "game/ui/panels/SignPanel.h"
#include "tests/saved/SavedChanges.h"
#include "tests/ui/GameWindows.h"

namespace {

class DailyRewards : public GameWindows {
 protected:
  DailyRewards() { Advance(1); }  // until the clock is settled and the tasks are drawn

  void Open(PanelName::Id panel) {
    windows.ShowPanelNew(panel);
    Advance(1);
  }
  // Moves only the clock. Windows and managers get their chance to notice at the next Advance or
  // Frames.
  static void LetPass(double days) { TimeMgr::Instance().SetNowTime(TimeMgr::Instance().NowTime().AddDays(days)); }
  static int Coins() { return ItemManager::Instance().GetItem(ItemType::Coin); }
  static int Diamonds() { return ItemManager::Instance().GetItem(ItemType::Diamond); }

  PermitManager& pass = PermitManager::Instance();
  MailMgr& post = MailMgr::Instance();
};

// The first day's reward is taken by GetSevenDayReward followed by HideSevenDayPanel. The 3000
// coins are therefore the second day's, and `coins` is read after the first claim to keep that one
// out of the sum.
TEST_F(DailyRewards, WhoPlaysPastMidnightCanSignInFromTheHomeScreen) {
  SevenDayManager::Instance().GetSevenDayReward();
  SevenDayManager::Instance().HideSevenDayPanel();
  windows.DestroyPanel(PanelName::GetRewardPanel);
  LetPass(1);
  MissionsManager::Instance().RegisterMainPass("Main_01_04");  // home has no calendar before
  const int coins = Coins();
  Open(PanelName::HomePanel);
  Tap(PanelName::HomePanel, "com_entries/btn_sign");
  Advance(1);
  Tap(PanelName::SignPanel, "box/btn_recievedaily");
  EXPECT_EQ(Coins(), coins + 3000);
}

// The points reach the maximum with the pass unlocked, so everything is up for collection. The 160
// diamonds are the whole gain, and IsHaveCanGet must be false afterwards: a piece already owned
// may not stay behind as a reward still to be claimed.
TEST_F(DailyRewards, ThePassGivesNothingForAnOwnedPiece) {
  EquipmentManager& armour = EquipmentManager::Instance();
  const int before = Diamonds();
  armour.UnlockEquipment("7");
  pass.Unlock();
  pass.SetPoint(PermitManager::GetMaxPoint());
  pass.CollectAllReward();
  EXPECT_TRUE(armour.CheckEquipmentIsUnlock("307"));
  EXPECT_EQ(Diamonds(), before + 160);
  EXPECT_FALSE(pass.IsHaveCanGet());
}

TEST_F(DailyRewards, ADayThatBeginsReachesTheWindowsThatAreOpen) {
  SevenDayManager::Instance().GetSevenDayReward();
  SevenDayManager::Instance().HideSevenDayPanel();
  windows.DestroyPanel(PanelName::GetRewardPanel);
  TaskMgr::Instance().RegisterTask(TaskType::看广告, 1);
  // Each of the two Open calls below uses one of these three seconds, which leaves one. Advance(2)
  // then crosses midnight with both windows already open, and neither is opened again before the
  // checks.
  TimeMgr::Instance().SetNowTime(TimeMgr::Instance().NowTime().Date().AddDays(1).AddSeconds(-3));
  Open(PanelName::GamePassPanel);
  Open(PanelName::SignPanel);
  // Looks the row up anew on each call, so that it also holds if the list is rebuilt at midnight.
  const auto secondTask = [this] {
    return Child<ui::List>(PanelName::GamePassPanel, "list_task").Row(1).GetController("taskState").Page();
  };
  EXPECT_EQ(secondTask(), static_cast<int>(PassTask::State::Due));

  Advance(2);
  EXPECT_EQ(secondTask(), static_cast<int>(PassTask::State::Open));
  const int coins = Coins();
  Tap(PanelName::SignPanel, "box/btn_recievedaily");
  EXPECT_EQ(Coins(), coins + 3000);
}

// The sign-in day is read before GetSevenDayReward and again after the close, and must have risen
// by exactly one. Both rounds look at the first tile, so the text is the same although the second
// board is opened a day later.
TEST_F(DailyRewards, TheOlderBoardsClaimWhenTheyAreClosed) {
  for (const PanelName::Id board : {PanelName::DaySevenPanel, PanelName::ChrisDaySevenPanel}) {
    const int day = SevenDayManager::Instance().Save().signInDay;
    SevenDayManager::Instance().GetSevenDayReward();
    Open(board);
    EXPECT_EQ(TextOf(board, "box/btn_1/text_desc"), "30 diamonds");
    Tap(board, "btn_colse");
    Advance(1);
    EXPECT_EQ(SevenDayManager::Instance().Save().signInDay, day + 1);
    windows.DestroyPanel(PanelName::GetRewardPanel);
    // Without a new day the second board would have nothing to claim.
    LetPass(1);
  }
}

TEST_F(DailyRewards, ThePassPaysEachReachedRewardOnceAndGoldOnlyWhenOpen) {
  // SetPoint adds to the points instead of replacing them. Starting from 0 this makes 250, and at
  // 100 points a level that is level 2, with the next one due at 300.
  pass.SetPoint(250);
  EXPECT_EQ(pass.GetNowLevel(), 2);
  EXPECT_EQ(pass.GetNextPoint(), 300);

  const int coins = Coins();
  pass.CollectAllReward();
  EXPECT_EQ(Coins(), coins + 1000);
  EXPECT_FALSE(pass.IsHaveCanGet());

  pass.Unlock();
  const int tokens = ItemManager::Instance().GetItem(ItemType::Token);
  pass.RewardCollect(pass.RewardsOf(pass.GetPassRewardList()[1])[1]);  // the first of two: 1,700 coins
  pass.CollectAllReward();
  EXPECT_EQ(Coins(), coins + 1000 + 1500);
  EXPECT_EQ(ItemManager::Instance().GetItem(ItemType::Token), tokens + 240);

  // The sum is now far above the last level: the level stops at 30 and the next goal at 3000.
  pass.SetPoint(9000);
  EXPECT_EQ(pass.GetNowLevel(), 30);
  EXPECT_EQ(pass.GetNextPoint(), 3000);
}

// Leaves rewards uncollected on purpose and then turns the day, the week and the season in that
// order. The points build up across the steps, so the expected sums depend on this order.
TEST_F(DailyRewards, WhatWasNotCollectedIsPaidWhenDayWeekAndSeasonTurnAndShownOnce) {
  LotteryManager& jackpot = LotteryManager::Instance();
  for (int draw = 0; draw < 3; ++draw) jackpot.GetReward(0);
  windows.DestroyPanel(PanelName::GetRewardPanel);
  EXPECT_TRUE(jackpot.RedPointShow());
  BeginNewDay();
  Frames(3);
  EXPECT_EQ(pass.Point(), 15) << "for yesterday's login";
  EXPECT_EQ(jackpot.GetTimes(), 0);
  EXPECT_EQ(LateRewards::Instance().Save().codes.size(), 3u) << "the milestone's two prizes, and points";

  WeekTaskMgr::Instance().RegisterWeekTask(TaskType::击杀, 250);
  BeginNewDay(7);
  Frames(3);
  // The first 15 are from before, the second 15 are for another login, and 250 kills reach two
  // weekly tiers of 30 points each: 90 in all.
  EXPECT_EQ(pass.Point(), 15 + 15 + 2 * 30);

  // All that the levels up to the second hold, gold included.
  pass.SetPoint(200 - pass.Point());
  const int coins = Coins();
  const int tokens = ItemManager::Instance().GetItem(ItemType::Token);
  BeginNewDay(31);
  Frames(3);
  EXPECT_EQ(pass.Point(), 0);
  EXPECT_EQ(Coins(), coins + 4200);
  EXPECT_EQ(ItemManager::Instance().GetItem(ItemType::Token), tokens + 250 + 240);

  Open(PanelName::HomePanel);
  Advance(10);
  Open(PanelName::HomePanel);
  EXPECT_TRUE(windows.PanelIsShow(PanelName::GetRewardWindow));
  windows.HideAllStopPanel();
  windows.DestroyPanel(PanelName::GetRewardWindow);
  // The window has had its showing, so another visit to the home screen must not bring it back.
  Open(PanelName::HomePanel);
  EXPECT_FALSE(windows.PanelIsShow(PanelName::GetRewardWindow));
}

// Starts several waits while the clock is 400 days ahead, then sets it back. An end time kept as
// it was would lie more than a year away, so each remaining wait is compared with the longest that
// it may last.
TEST_F(DailyRewards, AClockThatWasAheadLeavesNoWaitLongerThanItsFullLength) {
  const TimeMgr& clock = TimeMgr::Instance();
  HomeManager& home = HomeManager::Instance();
  constexpr int kDaysAhead = 400;
  BeginNewDay(kDaysAhead);
  SevenDayManager::Instance().GetSevenDayReward();
  SevenDayManager::Instance().HideSevenDayPanel();
  GameManager::Instance().SetMapAdsTime();
  const EntrustTask& errand = *home.GetEntrustTask().at(0);
  home.SetTaskStart(errand);
  RankMgr::InitSelfMsg();
  Frames(3);
  const int weekAhead = RankMgr::GetPeriod(RankMode::PVP_Solo);

  BeginNewDay(-kDaysAhead);
  EXPECT_TRUE(SevenDayManager::Instance().NeedSignIn());
  EXPECT_LE(clock.Until(GameManager::Instance().MapAdsTime()).TotalHours(), QZSDKManager::Instance().mapAdsTime);
  EXPECT_LE(clock.Until(home.GetDataByTaskId(errand.id)->EndTime).TotalSeconds(), errand.taskCompleteTime);
  EXPECT_LE(clock.Until(pass.EndTime()).TotalDays(), 30);
  EXPECT_TRUE(RankMgr::IsPeriodOver(RankMode::PVP_Solo));
  RankMgr::RenewPeriod(RankMode::PVP_Solo);
  Frames(3);
  // Periods are counted in weeks, and the division drops the remainder: 400 / 7 gives 57, so the
  // period is 57 lower than the one noted ahead.
  EXPECT_EQ(RankMgr::GetPeriod(RankMode::PVP_Solo), weekAhead - kDaysAhead / 7);
}

// 250 kills cover two tiers. The first pays 30 points, and collecting the same line again adds
// nothing; the second brings the sum to 60. The third asks for 500 kills, so the last Collect pays
// nothing.
TEST_F(DailyRewards, AWeeklyTaskIsCollectedTierByTierAndNoLineTwice) {
  TaskMgr::Instance().RegisterTask(TaskType::击杀, 250);
  // Builds the list afresh, because a PassTask taken earlier, such as `first`, keeps the tier it
  // had. The list must hold a tiered kill task, since the result is dereferenced at once.
  const auto weeklyKills = [] {
    const std::vector<PassTask> tasks = PassTask::List();
    return *std::ranges::find_if(tasks, [](const PassTask& task) { return task.tier && task.type == TaskType::击杀; });
  };
  const PassTask first = weeklyKills();
  first.Collect();
  first.Collect();
  EXPECT_EQ(pass.Point(), 30);
  weeklyKills().Collect();
  EXPECT_EQ(weeklyKills().target, 500);
  weeklyKills().Collect();
  EXPECT_EQ(pass.Point(), 60);
  EXPECT_FALSE(pass.WeekHaveCanGet());
}

TEST_F(DailyRewards, ATaskLeadsToWhereItIsDone) {
  const std::pair<TaskType, PanelName::Id> ways[] = {{TaskType::击杀, PanelName::MapPanel},
                                                     {TaskType::花费钞票, PanelName::GunPanel},
                                                     {TaskType::刷钱关, PanelName::GamePassPanel}};  // not before 1-6
  for (const auto& [type, window] : ways) {
    // Replaces the day's tasks with a single one that has no progress, so that row 0 is the task
    // under test and offers its way there.
    TaskMgr::Instance().Load(DailyTaskDatas{.taskDataList = {{.taskType = type, .target = 1, .desc = "task_2"}}});
    windows.HideAllStopPanel();
    Open(PanelName::GamePassPanel);
    Tap(PanelName::GamePassPanel, "btn_pass");
    // Paths are made of names, so the row is given one for the tap to find.
    Child<ui::List>(PanelName::GamePassPanel, "list_task").Row(0).name = "first";
    Tap(PanelName::GamePassPanel, "list_task/first/btn_go");
    EXPECT_TRUE(windows.PanelIsShow(window)) << ToText(window);
    // The pass window has to make way for the target, except in the third case, where the player
    // stays on it.
    EXPECT_EQ(windows.PanelIsShow(PanelName::GamePassPanel), window == PanelName::GamePassPanel);
  }
}

// The letter holds one good code and one unknown. The good one still pays its 5 diamonds, and the
// single error shows that the second claim did not go through the rewards again.
TEST_F(DailyRewards, TwoClaimsOfALetterPayOnce) {
  const Mail letter{.id = "m", .rewardList = {"x_101_5", "x_999_1"}};
  const int diamonds = Diamonds();
  MailActions::Claim(letter);
  MailActions::Claim(letter);
  Frames(3);
  EXPECT_EQ(Diamonds(), diamonds + 5);
  EXPECT_THAT(TakeErrors(), testing::SizeIs(1));  // the unknown reward
  EXPECT_FALSE(windows.PanelIsShow(PanelName::BuyBgWindow));
}

// The answers come during the frames, not within the calls. The second list request displaces the
// first, while both alert requests are answered, in the order in which they were made.
TEST_F(DailyRewards, OnlyTheLastListRequestIsAnsweredButEveryAlert) {
  std::string answered;
  post.GetMail([&](const auto&) { answered += "first "; });
  post.GetMail([&](const auto&) { answered += "second "; });
  post.CheckMailsAlert([&](bool) { answered += "home "; });
  post.CheckMailsAlert([&](bool) { answered += "bar"; });
  Frames(3);
  EXPECT_EQ(answered, "second home bar");
}

// An empty text or a status of 0 yields no list at all. In a good reply, `value` may be an object
// or a string that itself holds JSON, and an entry that can't be read stays in the list without
// rewards or time.
TEST_F(DailyRewards, MailIsReadInBothFormsAndSurvivesNonsense) {
  EXPECT_FALSE(Mail::ParseList(""));
  EXPECT_FALSE(Mail::ParseList(R"({"status":0,"data":[]})"));
  const std::vector<Mail> mails = Mail::ParseList(R"({"status":1,"data":[
      {"value":{"data":["x_101_5"],"createTime":86400}},
      {"value":"{\"data\":[\"x_201_1\"]}","start_time":"2025-05-01 10:00:00"},
      {"value":"nothing","start_time":"soon"}]})")
                                      .value();
  ASSERT_EQ(mails.size(), 3u);
  EXPECT_EQ(mails[0].time, DateTime::FromUnixSeconds(86400).ToLocalTime().ToString());
  EXPECT_EQ(mails[1].Rewards(), ItemManager::GetCodeRewardList("Weapon_101_1"));
  EXPECT_TRUE(mails[2].rewardList.empty());
  EXPECT_EQ(MailActions::CheckTime(mails[2]), "");

  // From 10:00:00 to 15:07:30 are 5 h 7 min 30 s, and the seconds are dropped. A day later only
  // the full day is named, without the hours.
  TimeMgr::Instance().SetNowTime(DateTime(2025, 5, 1, 15, 7, 30));
  EXPECT_EQ(MailActions::CheckTime(mails[1]), "5 h 7 min ago");
  LetPass(1);
  EXPECT_EQ(MailActions::CheckTime(mails[1]), "1 d ago");
}

}  // namespace
