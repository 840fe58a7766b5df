/*
 * Tests the hub of game modes as the player meets it, by pressing its cards and reading its texts:
 * plays left, locks, the region picker, tickets and what follows a run. Progress, tickets and the
 * clock are set directly in the managers, and the panel is then opened, or opened again, to show
 * them. Widgets are looked up by path among those that are shown, so a hidden button counts as
 * absent.
 */
#include <set>

#include "game/core/GameController.h"
#include "game/core/LoadingSceneManager.h"
#include "game/core/TestNeed.h"
#include "game/core/TimeMgr.h"
#include "game/data/rows/TargetEntity.h"
#include "game/progression/ItemManager.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/modes/ActivityManager.h"
#include "game/progression/modes/AgentMgr.h"
#include "game/progression/modes/TargetManager.h"
#include "tests/ui/GameWindows.h"

#include "engine/ui/stage/Probe.h"
#include "game/ui/panels/ActivityPanel.h"
#include "game/ui/panels/ActivityWarningWindow.h"
#include "game/ui/panels/EquipmentPanel.h"
#include "game/ui/panels/GetRewardPanel.h"
#include "game/ui/panels/RPGWindow.h"
#include "game/ui/panels/TicketWindow.h"

namespace {

class Hub : public GameWindows {
 protected:
  Hub() {
    TestNeed::Instance().noGuid = true;
    Advance(1);
  }

  void Open() {
    windows.ShowPanelNew(PanelName::ActivityPanel);
    Advance(1);
  }
  // The assertion leaves only this helper, so after a missing button the test itself goes on.
  void Press(const std::string& path) {
    ui::Object* const button = ui::FindShown(path);
    ASSERT_TRUE(button) << path;
    button->Click();
  }
  // Tells a widget that is not shown, "not shown", from one that has no text, which gives an empty
  // string.
  static std::string Says(const std::string& path) {
    const ui::Object* const text = ui::FindShown(path);
    return text ? ui::TextOf(*text).value_or("") : "not shown";
  }
  // Opens the panel each time so that the card shows the present count, then joins the label and
  // its number, as in "Plays left 1".
  std::string PlaysOn(int card) {
    Open();
    const std::string label = Format("list_mode/{0}/lab_cost/", card);
    return Says(label + "text_desc") + " " + Says(label + "title");
  }
  // Mission 1-14 opens region 1, and each region passed opens the one after it. For a count of 3
  // the loop therefore registers passes of regions 1 and 2 only.
  static void OpenAgentRegions(int count) {
    MissionsManager::Instance().RegisterMainPass("Main_01_14");
    for (int region = 1; region < count; ++region) AgentMgr::RegisterRegionPass(region);
  }

  AgentMgr& agent = AgentMgr::Instance();
};

// The first card has one free play and one for a video, the second three and two. The text is
// checked before each play is counted, so the last entry is the state with nothing left.
TEST_F(Hub, TheCardsCountFreePlaysAndThenThoseForAVideo) {
  for (const char* const expected : {"Plays left 1", "Video plays left 1", "Plays left 0"}) {
    EXPECT_EQ(PlaysOn(0), expected);
    TargetManager::Instance().CountPlay();
  }
  OpenAgentRegions(1);
  for (const char* const expected :
       {"Plays left 3", "Plays left 2", "Plays left 1", "Video plays left 2", "Video plays left 1", "Plays left 0"}) {
    EXPECT_EQ(PlaysOn(1), expected);
    agent.InitAgentMission(AgentMgr::Mode::NORMAL, 1);
  }
}

// 310 minutes are 5 h 10 min and are shown as 5 h; 40 minutes would round down to 0 h, hence the
// separate words. Midnight is worked out once, before the clock is moved.
TEST_F(Hub, TheLastHourBeforeNewPlaysHasItsOwnWords) {
  const DateTime now = TimeMgr::Instance().NowTime();
  const DateTime midnight = now + TimeMgr::Instance().UntilMidnight();
  for (const auto& [minutes, words] : {std::pair(310, "New plays in 5 h"), {40, "New plays in less than an hour"}}) {
    TimeMgr::Instance().SetNowTime(midnight - TimeSpan::FromMinutes(minutes));
    Open();
    EXPECT_EQ(Says("list_mode/0/text_time"), words);
  }
}

TEST_F(Hub, ALockedModeSaysWhyAndCannotBeStarted) {
  Open();
  for (const auto& [card, why] : {std::pair(1, "Finish mission 1-14"), {3, "Finish mission 1-12"}}) {
    Press(Format("list_mode/{0}", card));
    EXPECT_EQ(Says("ActivityPanel/text_hint"), why);
    EXPECT_FALSE(ui::FindShown("ActivityPanel/btn_play"));
  }
}

// The arrow named `last` goes back one region. Its second press finds region 1 already showing and
// must leave it there.
TEST_F(Hub, ThePickerStaysWithinTheOpenRegionsAndAWeakAgentIsWarned) {
  OpenAgentRegions(2);
  Open();
  for (const auto& [arrow, region] : {std::pair("next", "2"), {"last", "1"}, {"last", "1"}, {"next", "2"}}) {
    Press(Format("list_mode/1/btn_chapter_{0}", arrow));
    EXPECT_EQ(Says("list_mode/1/lab_position"), region);
  }
  Press("list_mode/1");
  Press("ActivityPanel/btn_play");
  EXPECT_TRUE(windows.PanelIsShow(PanelName::ActivityWarningWindow));
  EXPECT_FALSE(LoadingSceneManager::IsLoading());
  // This button leads to the equipment panel and hides the hub, and the back button there returns
  // to the hub with region 2 still chosen.
  Press("ActivityWarningWindow/btn_shenji");
  EXPECT_FALSE(windows.PanelIsShow(PanelName::ActivityPanel));
  Press("EquipmentPanel/btn_back");
  EXPECT_FALSE(windows.PanelIsShow(PanelName::EquipmentPanel));

  // With no demands left in the list the agent no longer counts as too weak, so the next press
  // starts the mission without a warning.
  ActivityManager::Instance().AgentHardList.clear();
  Press("ActivityPanel/btn_play");
  Press("ActivityPanel/btn_play");
  EXPECT_TRUE(LoadingSceneManager::IsLoading());
  EXPECT_EQ(agent.curRegion, 2);
  EXPECT_EQ(agent.today.agentFreeCount, 1) << "one start for two presses";
}

// Without a ticket the press opens the ticket window instead of a run. With two tickets and two
// quick presses one must be left: the second press may not pay again.
TEST_F(Hub, AnEndlessRunTakesOneTicket) {
  ItemManager& items = ItemManager::Instance();
  OpenAgentRegions(3);
  items.SetItem(ItemType::Ticket, 0);
  Open();
  Press("list_mode/2");
  Press("ActivityPanel/btn_play");
  EXPECT_TRUE(windows.PanelIsShow(PanelName::TicketWindow));

  items.SetItem(ItemType::Ticket, 2);
  Press("ActivityPanel/btn_play");
  Press("ActivityPanel/btn_play");
  EXPECT_EQ(items.GetItem(ItemType::Ticket), 1);
  EXPECT_EQ(agent.curMode, AgentMgr::Mode::LOOP);
}

// Sets the state that a finished run leaves behind. The coins must not change, because the panel
// only displays the loot. The launcher window waits until the loot panel is gone, and neither
// returns on the next visit.
TEST_F(Hub, ARunsLootIsShownButNotPaidAgainAndThenTheLauncherIsOfferedOnce) {
  const int coins = ItemManager::Instance().GetItem(ItemType::Coin);
  agent.rewardCode = "Item_Coin_500";
  agent.today.agentFreeCount = 1;
  Open();
  ASSERT_TRUE(windows.PanelIsShow(PanelName::GetRewardPanel));
  EXPECT_FALSE(windows.PanelIsShow(PanelName::RPGWindow));
  windows.DestroyPanel(PanelName::GetRewardPanel);
  Advance(1);
  ASSERT_TRUE(windows.PanelIsShow(PanelName::RPGWindow));
  windows.DestroyPanel(PanelName::RPGWindow);

  Open();
  EXPECT_FALSE(windows.PanelIsShow(PanelName::GetRewardPanel) || windows.PanelIsShow(PanelName::RPGWindow));
  EXPECT_EQ(ItemManager::Instance().GetItem(ItemType::Coin), coins);
}

// With one chapter open the range is that of region 1. Afterwards three plays in a row must give
// three different rows, which the set tells apart by their addresses.
TEST_F(Hub, TheRangesOfAllOpenChaptersTakeTurns) {
  TargetManager& ranges = TargetManager::Instance();
  EXPECT_EQ(ranges.CurrentRange()->region, 1);
  MissionsManager::Instance().SetPassMaxChapter(4);
  std::set<const TargetEntity*> played;
  for (int win = 0; win < 3; ++win) {
    played.insert(ranges.CurrentRange());
    ranges.CountPlay();
  }
  EXPECT_EQ(played.size(), 3u);
}

}  // namespace
