/*
 * Drives the game's clock, its daily and weekly resets, saved settings, experience and idle frames
 * through the real singletons. Most tests start a GameTest, change state through a manager, let
 * time pass and read the state back, often after Restart to prove that it was stored. The date
 * comes from the device clock or from a parameter file, so the tests of resets set these
 * themselves.
 */
#include <gmock/gmock.h>

#include "engine/base/WallClock.h"
#include "engine/storage/FileStore.h"
#include "game/core/GameManager.h"
#include "game/core/LoadingSceneManager.h"
#include "game/core/TimeMgr.h"
#include "game/core/notifications/GotServerTime.h"
#include "game/core/notifications/PlayerLevelUpgrade.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/PlayerExpEntity.h"
#include "game/progression/ShopManager.h"
#include "game/progression/TaskMgr.h"
#include "game/progression/WeekTaskMgr.h"
#include "game/sdk/UPelduro.h"
#include "tests/support/AllocationCounter.h"
#include "tests/support/GameTest.h"

using testing::ElementsAre;

namespace {

constexpr int kFramesToSettle = 4;

void SetParameterFile(const std::string& json) { Files().Put("platform/parameters.json", json); }

// A result of -1 means that the list has no such task, which keeps it apart from a task reset to
// 0.
int WeeklyCount(TaskType type) {
  const auto& tasks = WeekTaskMgr::Instance().GetWeekTaskDatas().weekTaskDataList;
  const auto task = std::ranges::find(tasks, type, &WeekTaskData::taskType);
  return task == tasks.end() ? -1 : task->times;
}

}  // namespace

TEST(TimeMgr, CalendarTests) {
  // The first date counts as new if its calendar day is later than the second's, whatever the
  // hour. One day back, as from 1 March to 28 February, does not count, while more than a month
  // back does; otherwise a last reset dated far ahead would block the later ones.
  EXPECT_TRUE(TimeMgr::ContrastTwoDateTime({2025, 3, 1}, {2025, 2, 28}));
  EXPECT_TRUE(TimeMgr::ContrastTwoDateTime({2026, 1, 1}, {2025, 12, 31}));
  EXPECT_FALSE(TimeMgr::ContrastTwoDateTime({2025, 3, 1, 23}, {2025, 3, 1, 8}));
  EXPECT_FALSE(TimeMgr::ContrastTwoDateTime({2025, 2, 28, 22}, {2025, 3, 1, 3})) << "a journey to the west";
  EXPECT_TRUE(TimeMgr::ContrastTwoDateTime({2025, 2, 28, 22}, {2025, 4, 1})) << "a clock that was ahead";

  // Weeks run from Monday to Sunday, so this Sunday belongs with 12 to 18 May and not with the
  // 19th. The last date is a Sunday exactly 52 weeks on and must still differ, while a week may
  // span the end of a month or year.
  const DateTime sunday(2025, 5, 18, 10);
  const std::tuple<DateTime, DateTime, bool> weeks[] = {
      {sunday, {2025, 5, 11, 23}, false}, {sunday, {2025, 5, 12}, true},       {sunday, {2025, 5, 18, 23}, true},
      {sunday, {2025, 5, 19}, false},     {{2025, 4, 30}, {2025, 5, 4}, true}, {{2025, 12, 31}, {2026, 1, 4}, true},
      {sunday, {2026, 5, 17}, false},
  };
  for (const auto& [base, target, same] : weeks) EXPECT_EQ(TimeMgr::InSameWeek(base, target), same) << ToText(target);
}

TEST(TimeMgr, SettlesOnceWhateverThePlatformSaysAndThenFollowsRealTime) {
  const DateTime device(2025, 5, 14, 9);
  const std::pair<std::string, DateTime> cases[] = {
      {R"({"param":{"datetimes":"2030-01-02 12:00:00"}})", {2030, 1, 2, 12}},
      {R"({"param":{"datetimes":"soon"}})", device},
      {R"({"param":{}})", device},
      {R"({"standIn":{"online":false}})", device},
  };
  for (const auto& [parameters, expected] : cases) {
    GameTest game([&] {
      DeviceClock().Set(device);
      SetParameterFile(parameters);
    });
    const Tracked listener;
    int signals = 0;
    // Signals are counted only from here on. Whether the file holds a date, nonsense or nothing,
    // one must come, and the clock then gains the three seconds of Advance even at pace 0.
    EngineNotifications::GotServerTime.Add(&listener, [&] { ++signals; });
    SetPace(0);
    game.Advance(3);
    EXPECT_EQ(signals, 1) << parameters;
    EXPECT_NEAR((TimeMgr::Instance().NowTime() - expected).TotalSeconds(), 3, 0.1) << parameters;
  }
}

TEST(DailyResets, ADayAndAWeekEachResetOnceAlsoAfterAClockThatWasAhead) {
  GameTest game([] { DeviceClock().Set({2025, 5, 14, 9}); });  // a Wednesday
  game.Frames(kFramesToSettle);
  const struct {
    const char* when;
    const char* time;
    int passesLeft, weeklyKillsLeft, weeklyLogins;
  } visits[] = {
      {"later that day", "2025-05-14 23:00:00", 1, 1, 1},      {"the next day", "2025-05-15 08:00:00", 0, 2, 2},
      {"the next week", "2025-05-27 08:00:00", 0, 0, 1},       {"that week's Saturday", "2025-05-31 08:00:00", 0, 1, 2},
      {"its Sunday, in June", "2025-06-01 08:00:00", 0, 2, 3}, {"the Monday after", "2025-06-02 00:01:00", 0, 0, 1},
      {"a year ahead", "2026-06-02 08:00:00", 0, 0, 1},        {"put right", "2025-06-03 08:00:00", 0, 0, 1},
  };
  for (const auto& visit : visits) {
    // Done before the restart, while the previous visit's date still holds. An index that stays 1
    // shows the same day, 0 a new one. The kill joins the week's count, so the second visit reads
    // 1 + 1 = 2 and the third, in another week, 0.
    GameManager::Instance().SetMainPassIndex(1);
    TaskMgr::Instance().RegisterTask(TaskType::击杀, 1);
    game.Restart([&] { SetParameterFile(std::string(R"({"param":{"datetimes":")") + visit.time + "\"}}"); });
    // The time is announced several times: twice in one frame, and again later.
    for (int round = 0; round < 2; ++round) {
      UPelduro::getPackageListData();
      UPelduro::getPackageListData();
      game.Frames(kFramesToSettle);
      EXPECT_EQ(GameManager::Instance().MainPassIndex(), round == 0 ? visit.passesLeft : 5) << visit.when;
      EXPECT_EQ(WeeklyCount(TaskType::击杀), visit.weeklyKillsLeft) << visit.when;
      EXPECT_EQ(WeeklyCount(TaskType::每日登录), visit.weeklyLogins) << visit.when;
      // Overwrites the first round's result with 5, so that a second reset by a repeated
      // announcement would show in round 1.
      GameManager::Instance().SetMainPassIndex(5);
    }
  }
}

TEST(DailyResets, AGameThatIsLeftOpenBeginsTheDayOnceItShowsMenus) {
  GameTest game([] { DeviceClock().Set({2025, 5, 14, 23, 59, 55}); });
  game.Frames(kFramesToSettle);
  GameManager::Instance().SetMainPassIndex(1);
  ShopManager::Instance().SaveDayBuyShopId("18");
  LoadingSceneManager::Instance().loadType = SceneLoadType::Scene;
  // Ten seconds carry the clock from 23:59:55 past midnight, but the index must hold while
  // loadType is Scene.
  game.Advance(10);
  EXPECT_EQ(GameManager::Instance().MainPassIndex(), 1);
  LoadingSceneManager::Instance().loadType = SceneLoadType::Ui;
  game.Frames(kFramesToSettle);
  EXPECT_EQ(GameManager::Instance().MainPassIndex(), 0);
  EXPECT_EQ(WeeklyCount(TaskType::每日登录), 2);
  EXPECT_FALSE(ShopManager::Instance().GetDayBuyShopId("18")) << "the coins of the day";
}

TEST(GameManager, SettingsSurviveARestart) {
  GameTest game;
  EXPECT_EQ(GameManager::Instance().SensitivityNormal(), 1.5f);
  EXPECT_EQ(GameManager::Instance().PictureQuality(), GameManager::GetPerformance());
  GameManager::Instance().SetLanguage("Chinese");
  GameManager::Instance().SetPictureQuality(PictureQualityType::Low);
  GameManager::Instance().SetMapAdsTime();
  GameManager::Instance().MapAdsTimeReduce();
  game.Restart();
  const GameManager& settings = GameManager::Instance();
  EXPECT_EQ(settings.GetLanguageIndex(), 1);
  EXPECT_EQ(settings.PictureQuality(), PictureQualityType::Low);
  EXPECT_NEAR((settings.MapAdsTime() - TimeMgr::Instance().NowTime()).TotalHours(), 2, 0.01);

  GameManager::Instance().SetPictureQuality(static_cast<PictureQualityType>(99));
  GameManager::Instance().SetGameLayout(99);
  game.Restart();
  EXPECT_EQ(GameManager::Instance().PictureQuality(), PictureQualityType::High);
  EXPECT_EQ(GameManager::Instance().GameLayout(), 1);
}

TEST(GameManager, ExperienceGainsOneLevelAtATimeAndNoneAtTheTop) {
  GameTest game;
  GameManager& player = GameManager::Instance();
  const Tracked listener;
  std::vector<int> levels;
  EngineNotifications::PlayerLevelUpgrade.Add(&listener, [&](int level) { levels.push_back(level); });
  const int needed = player.GetNeedExp();
  // One short of the need gives no reward. Adding 1000 makes needed + 999, of which one level
  // takes needed and leaves 999. At the last level 100000 more leave that 999 as it was, and the
  // listener has heard only of level 2.
  player.AddExp(needed - 1);
  EXPECT_FALSE(player.UpgradeReward());
  player.AddExp(1000);
  EXPECT_EQ(player.NowPlayerExp(), 999);
  EXPECT_TRUE(player.UpgradeReward());

  player.SetPlayerLevel(ConfigManager::Instance().lstPlayerExpEntities.GetList().back().level);
  player.AddExp(100000);
  EXPECT_EQ(player.NowPlayerExp(), 999);
  EXPECT_THAT(levels, ElementsAre(2));
}

TEST(Boot, AFirstRunLogsNoErrorAndThenRestsWithoutAllocating) {
  GameTest game;
  game.Advance(1);
  // Counting starts after a first second, so what startup allocates is left out.
  const AllocationCounter allocations;
  game.Advance(1);
  EXPECT_EQ(allocations.Count(), 0);
}
