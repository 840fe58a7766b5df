/*
 * Drives HomeManager both directly and through the windows built on it, and checks currencies,
 * workbench, market and daily errands. The fixture begins a day, so a test finds offers waiting.
 * An errand is offered, gets a weapon in its entry, is started, and is then paid out or cancelled.
 * The managers are singletons, so windows and direct calls work on the same state and each step
 * sees what the one before it changed.
 */
#include <set>

#include "engine/base/WallClock.h"
#include "game/core/TimeMgr.h"
#include "game/data/rows/BlackMarketShopEntity.h"
#include "game/homebase/HomeRecords.h"
#include "game/progression/ItemManager.h"
#include "game/progression/home/HomeManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/panels/EntrustPanel.h"
#include "game/ui/panels/GetRewardPanel.h"
#include "game/ui/panels/RefreshWindow.h"
#include "game/ui/panels/TaskGunWindow.h"
#include "game/ui/panels/WorkDescWindow.h"
#include "tests/saved/SavedChanges.h"
#include "tests/support/CentralEuropeanTime.h"
#include "tests/ui/GameWindows.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class HomeBase : public GameWindows {
 protected:
  HomeBase() { BeginNewDay(); }

  static HomeManager& Home() { return HomeManager::Instance(); }
  static int BlackCoins() { return Home().GetItem(HomeItemType::BlackCoin); }
  static void Give(std::string_view codes) { ItemManager::Instance().AddAllReward(codes, Popup::No); }
  // Refers to the task behind the list's pointer, not to the list, so the reference stays with
  // that task when the offers change. A later call with the same index may give another task.
  static const EntrustTask& Offer(int index = 0) { return *Home().GetEntrustTask().at(index); }
  // A copy, so a test can still pass the entry on after the manager has changed or removed its
  // own. The task must have an entry, as the result is dereferenced unchecked.
  static EntrustTaskData EntryOf(const EntrustTask& task) { return *Home().GetDataByTaskId(task.id); }
  // SetTaskStart is given no weapon, so the choice has to stand in the task's entry before the
  // errand is started.
  static void Send(const EntrustTask& task, std::string weapon) {
    Home().SetTaskDataWeapon(EntryOf(task), std::move(weapon));
    Home().SetTaskStart(task);
  }
  // Once the window has settled.
  void Press(PanelName::Id panel, std::string_view path) {
    Advance(1);
    Tap(panel, path);
  }
};

TEST_F(HomeBase, CurrenciesAreGrantedWithinTheirBoundsAndSpentOnlyWhenHeld) {
  Give("HomeItem_Chip_2147483647");
  EXPECT_EQ(Home().GetItem(HomeItemType::Chip), 999);
  // A refused payment takes nothing: the 999 chips are still there for the next line to spend.
  EXPECT_FALSE(Home().Cost(HomeItemType::Chip, 1000));
  EXPECT_TRUE(Home().Cost(HomeItemType::Chip, 999));
  Home().AddItem(HomeItemType::Chip, -1);
  EXPECT_EQ(Home().GetItem(HomeItemType::Chip), 0);
}

TEST_F(HomeBase, AnOldRecordGainsNewRowsAndLosesRepeatsAndOpenChoices) {
  HomeData old;
  // Of two rows for one currency the first counts, so 3 chips remain and not 9 or 12. Black coins
  // have no row here and get their starting 60.
  old.dataList = {{"Chip", 3}, {"Chip", 9}};
  old.entrustTaskDatas.resize(2);
  // The same weapon is chosen in both entries, but only the second errand is under way. Loading
  // clears the first choice, so the weapon isn't held by an errand that was never sent.
  old.entrustTaskDatas[0].weaponId = old.entrustTaskDatas[1].weaponId = "102";
  old.entrustTaskDatas[1].onTask = true;
  Home().Load(old);
  EXPECT_EQ(Home().GetItem(HomeItemType::Chip), 3);
  EXPECT_EQ(BlackCoins(), 60);
  EXPECT_EQ(Home().Save().dataList.size(), 4);
  EXPECT_EQ(Home().GetSkillList(false).size(), 10);
  EXPECT_EQ(Home().Save().entrustTaskDatas[0].weaponId, "");
  EXPECT_EQ(Home().Save().entrustTaskDatas[1].weaponId, "102");
}

TEST_F(HomeBase, TheWorkbenchChargesAllOrNothingAndBringsTheSkillsInTheirOrder) {
  windows.ShowPanelNew(PanelName::WorkDescWindow);
  // He holds 6 of the 4 chips needed, yet the upgrade is refused. The chips must be untouched
  // afterwards, which shows that the whole price is checked before any part of it is taken.
  Home().SetItem(HomeItemType::Friend, 2);
  Press(PanelName::WorkDescWindow, "label_workdesc/btn_upgrade");
  EXPECT_EQ(Home().GetItem(HomeItemType::Chip), 6);
  EXPECT_EQ(Home().workBenchLevel(), 0);
  EXPECT_EQ(Home().GetUpgradeLevelShow("HomeItem_Chip_4"), "6/4");

  // Called directly, the upgrade goes through although the button was just refused with the same
  // holdings, so paying is up to the caller.
  Home().UpgradeWorkBenchLevel();
  Home().UpgradeLevel(HomeSkill::HpUp);
  Home().UpgradeWorkBenchLevel();
  EXPECT_EQ(Home().GetSkillValue(HomeSkill::HpUp), 20);
  EXPECT_EQ(Home().GetSkillDesc(HomeSkill::HpUp), "20 ways with an egg, all known by heart");
  EXPECT_EQ(Home().GetIncome(), 4);
  EXPECT_EQ(Home().GetNormalSkillPrice(HomeSkill::HpUp)->at(0).amount, 3800);
  EXPECT_EQ(Home().GetSkillLevel(HomeSkill::SniperReloadTime), 1);
  EXPECT_FALSE(Home().GetNormalSkillPrice(HomeSkill::SniperClip));

  // With the two calls above this makes 22, but the level ends at 10. Further calls change
  // nothing, and an empty price list marks the top.
  for (int level = 0; level < 20; ++level) Home().UpgradeWorkBenchLevel();
  EXPECT_EQ(Home().workBenchLevel(), 10);
  EXPECT_THAT(Home().GetUpgradePriceList(), IsEmpty());
  Home().UpgradeLevel(HomeSkill::SniperClip);
  EXPECT_FALSE(Home().GetNormalSkillPrice(HomeSkill::SniperClip));
}

TEST_F(HomeBase, TheMarketSellsUnlimitedRowsForEverAndEmptyOnesNever) {
  BlackMarketShopEntity row;
  row.getTime = HomeManager::kUnlimited;
  row.rewardCode = "Equipment_302_1";
  // This is the step after payment: it hands out the reward and opens the reward panel. A limited
  // row would need its purchases counted, but an unlimited one leaves no record, so it can be
  // bought again.
  Home().BuyShopEntitySucessAction(row);
  EXPECT_TRUE(windows.PanelIsShow(PanelName::GetRewardPanel));
  EXPECT_TRUE(Home().CanBuyShopEntity(row));
  EXPECT_THAT(Home().Save().blackMarkDatas, IsEmpty());
  row.rewardCode = "Plug_1_1";
  EXPECT_FALSE(Home().CanBuyShopEntity(row));
}

TEST_F(HomeBase, ADayBeginsWithASmallJobAndSkipsGradesThatHaveRunOut) {
  EntrustLevel& office = Home().entrustLevels.front();
  // With both chances at 0 each draw falls to the big grade. Only 15 such jobs exist, so the day
  // stops at 1 small job + 15 big ones = 16, far short of the 40 asked for. Collecting the ids in
  // a set shows that none is offered twice.
  office.lowProb = office.midProb = 0;
  office.refreshTaskNum = 40;
  BeginNewDay();
  std::set<std::string> bigJobs;
  for (const EntrustTask* task : Home().GetEntrustTask()) {
    if (task->taskLevel == 2) bigJobs.insert(task->id);
  }
  EXPECT_EQ(Offer().taskLevel, 0);
  EXPECT_EQ(bigJobs.size(), 15);
  EXPECT_EQ(Home().GetEntrustTask().size(), 16);

  // Offer(1) is a big job and the other big ones are on offer already, so no job of its grade is
  // left to take its place. The coins must not be spent then.
  windows.ShowPanelNew(PanelName::RefreshWindow, std::make_shared<RefreshWindowItem>(Offer(1)));
  Press(PanelName::RefreshWindow, "refreshlabel/btn_yes");
  EXPECT_EQ(BlackCoins(), 60) << "there was nothing to exchange it for";
}

TEST_F(HomeBase, ExchangesKeepTheGradeAndGrowDearerUntilTheNextDay) {
  std::vector<int> prices;
  for (int exchange = 0; exchange < 5; ++exchange) {
    const EntrustTask& before = Offer();
    prices.push_back(Home().GetRefreshPrice());
    // The five prices add up to 80 while he begins with 60 coins, so SwitchTask exchanges without
    // asking for the money. The price must be read before the call, because each exchange raises
    // it until it stays at 25.
    Home().SwitchTask(before);
    EXPECT_FALSE(Home().InTaskInventory(before));
    EXPECT_EQ(Offer().taskLevel, before.taskLevel);
  }
  EXPECT_THAT(prices, ElementsAre(5, 10, 15, 25, 25));
  BeginNewDay();
  EXPECT_EQ(Home().GetRefreshPrice(), 5);
}

TEST_F(HomeBase, OnlyIdleWeaponsThatMeetEveryRequirementMayGo) {
  Give("Weapon_102_1,Weapon_103_1,Weapon_104_1,Weapon_105_1,Weapon_206_1");
  WeaponManager::Instance().SelectWeapon("102");
  // A copy, so the stricter requirements set below don't reach the manager's own task. The lambda
  // holds it by reference and therefore sees each change.
  EntrustTask task = Offer();
  const auto offers = [&](std::string id) { return std::ranges::count(Home().GetWeaponListByTask(task), id) > 0; };
  Home().SetTaskDataWeapon(EntryOf(Offer(1)), "103");
  Send(Offer(2), "104");
  EXPECT_TRUE(offers("103")) << "chosen, but not sent";
  // 102 is in the player's hand, 104 is on an errand, 106 was never given, and 206 is owned but
  // not accepted for this task.
  for (const char* const id : {"102", "104", "106", "206"}) EXPECT_FALSE(offers(id)) << id;

  task.gunNeedLevel = 2;
  EXPECT_THAT(Home().GetWeaponListByTask(task), ElementsAre("105"));
  const std::shared_ptr<WeaponData> heath = WeaponManager::Instance().GetWeaponData("105");
  // Asks for one level more than the weapon has, so a single upgrade is exactly enough to bring it
  // back into the list.
  task.gunChecks = {{ComponentCategory::scope, heath->GetComponentCategoryLevel(ComponentCategory::scope) + 1}};
  EXPECT_FALSE(offers("105"));
  heath->Upgrade(ComponentCategory::scope);
  EXPECT_TRUE(offers("105"));
}

TEST_F(HomeBase, RunningErrandsOutliveTheirDayAndPayOnce) {
  const EntrustTask& claimed = Offer(0);
  const EntrustTask& cancelled = Offer(1);
  Send(claimed, "102");
  Send(cancelled, "103");
  EXPECT_FALSE(Home().TaskNumCanStartGame());
  BeginNewDay();
  EXPECT_EQ(Home().GetEntrustTask().size(), 4);

  // The same entry is handed in twice, as by a double tap. The second call still carries all the
  // data for a payment, so TaskComplete itself has to notice that the errand is over.
  const EntrustTaskData entry = EntryOf(claimed);
  Home().TaskComplete(entry);
  Home().TaskComplete(entry);
  EXPECT_EQ(BlackCoins(), 60 + ItemManager::AnalysisCode(claimed.RewardCodes.front()).getCount);
  EXPECT_TRUE(Home().CheckWeaponInWork("102"));
  EXPECT_TRUE(Home().TaskNumCanStartGame());
  Home().CancelTaskData(EntryOf(cancelled));
  EXPECT_FALSE(Home().InTaskInventory(cancelled));
}

TEST_F(HomeBase, ANewDayTakesADroppedErrandOutOfTheOpenWindows) {
  const EntrustTask& dropped = Offer();
  windows.ShowPanelNew(PanelName::EntrustPanel);
  windows.ShowPanelNew(PanelName::TaskGunWindow, std::make_shared<TaskGunWindowItem>(dropped));
  windows.ShowPanelNew(PanelName::RefreshWindow, std::make_shared<RefreshWindowItem>(dropped));
  // Which offers a new day brings is left to chance, so days are begun until this one is gone.
  // Should 50 days not be enough, the expectations below fail instead of the loop running on.
  for (int day = 0; day < 50 && Home().InTaskInventory(dropped); ++day) BeginNewDay();

  EXPECT_FALSE(windows.PanelIsShow(PanelName::TaskGunWindow));
  const ui::List& offers = Child<ui::List>(PanelName::EntrustPanel, "com_alltask/list_task");
  EXPECT_EQ(offers.Row(0).Child<ui::Text>("btn_task/text_name").GetText(), windows.GetLanguageStr(Offer().taskTitle));
  Press(PanelName::RefreshWindow, "refreshlabel/btn_yes");
  EXPECT_EQ(BlackCoins(), 60);
}

TEST_F(HomeBase, AnErrandThatEndsInSightBecomesClaimableAndItsTimeStopsAtZero) {
  // Offer() is read-only, so the task is changed in the manager's table. The offers point into
  // that table, which is why the difference of the two addresses is its index.
  Home().entrustTasks[&Offer() - Home().entrustTasks.data()].taskCompleteTime = 3;
  const EntrustTask& task = Offer();
  Send(task, "102");
  windows.ShowPanelNew(PanelName::EntrustPanel);
  windows.ShowPanelNew(PanelName::TaskGunWindow, std::make_shared<TaskGunWindowItem>(task));
  const ui::List& desks = Child<ui::List>(PanelName::EntrustPanel, "com_alltask/list_tasktiming");
  EXPECT_TRUE(desks.Row(0).Child<ui::Text>("btn_task/text_time").IsShown());
  Advance(5);
  EXPECT_FALSE(desks.Row(0).Child<ui::Text>("btn_task/text_time").IsShown());
  EXPECT_EQ(TextOf(PanelName::TaskGunWindow, "label_taskgun/text_time"), "00:00:00");
}

TEST_F(HomeBase, AnErrandTakesNoLongerInTheNightInWhichSummerTimeEnds) {
  const CentralEuropeanTime zone;
  // This is 02:50 in local summer time. Ten minutes later the clocks go back from 03:00 to 02:00,
  // so an end reckoned in local time would come an hour late.
  DeviceClock().Set(DateTime(2025, 10, 26, 0, 50, 0, DateTimeKind::Universal));
  TimeMgr::Instance().SetNowTime(DateTime::UtcNow());
  const EntrustTask& task = Offer();
  Send(task, "102");
  const double seconds = task.taskCompleteTime;
  // The duration is captured by value and the errand is looked up again afterwards, so nothing
  // here relies on objects from before the restart. The extra second puts the clock clearly past
  // the end.
  Restart([seconds] { DeviceClock().Skip(TimeSpan::FromSeconds(seconds + 1)); });
  Advance(1);
  EXPECT_TRUE(HomeManager::TaskIsComplete(*Home().GetDataByTaskId(Home().GetEntrustOnTask().at(0)->id)));
}

TEST_F(HomeBase, TheOfficeIsRaisedForItsWholePriceAndTopsUpTheDay) {
  ItemManager::Instance().SetItem(ItemType::Coin, 5000);
  // He has the coins but not the friends, so nothing may be taken. With two friends added, the
  // same call uses up both.
  Home().UpgradeEntrustLevel();
  EXPECT_EQ(ItemManager::Instance().GetItem(ItemType::Coin), 5000);
  Give("HomeItem_Friend_2");
  Home().UpgradeEntrustLevel();
  EXPECT_EQ(Home().entrustLevel(), 2);
  EXPECT_EQ(ItemManager::Instance().GetItem(ItemType::Coin), 0);
  EXPECT_EQ(Home().GetItem(HomeItemType::Friend), 0);
  EXPECT_EQ(Home().GetEntrustTask().size(), 5);
}

}  // namespace
