/*
 * Shows windows of the duel mode directly and checks their texts, their buttons and how they
 * close. A test first puts scores or items into the managers, then opens a window, lets time pass,
 * taps, and reads the shown texts by path. Two kinds of window are not opened by a panel name:
 * they are built from their packages and bound by hand.
 */
#include <set>

#include "attic/modes/pvp/PVPRecordPanel.h"
#include "attic/modes/pvp/RankWindow.h"
#include "game/core/TestNeed.h"
#include "game/data/ConfigManager.h"
#include "game/modes/pvp/results/TierRange.h"
#include "game/progression/ItemManager.h"
#include "game/progression/modes/PvpMgr.h"
#include "game/ui/panels/BuyBgWindow.h"
#include "game/ui/panels/GameTipWindow.h"
#include "game/ui/panels/MvpPanel.h"
#include "game/ui/panels/PVPPreparePanel.h"
#include "game/ui/panels/PVPVictoryPanel.h"
#include "game/ui/panels/PairWindow.h"
#include "game/ui/panels/PvpRankAwardWindow.h"
#include "game/ui/panels/PvpRankWindow.h"
#include "tests/ui/GameWindows.h"

namespace {

// No flow opens these, so no script meets them.
class ClassicDuelWindows : public GameWindows {
 protected:
  // The second that follows gives the window time to open before a test reads or taps it.
  void Open(PanelName::Id panel) {
    windows.ShowPanelNew(panel);
    Advance(1);
  }
};

TEST_F(ClassicDuelWindows, TheBannerLeadsPastTheBestPlayerToTheScore) {
  // This 60 has to come through two windows and appear in the third.
  PvpMgr::SetScore(60, PvpMode::Solo);
  Open(PanelName::PVPVictoryPanel);
  Tap(PanelName::PVPVictoryPanel, "n16");
  Advance(2);
  EXPECT_EQ(Child<ui::List>(PanelName::MvpPanel, "list_killachi").Count(), 3);
  Tap(PanelName::MvpPanel, "btn_continue");
  Advance(1);
  EXPECT_EQ(Shown("PVPupPanel/text_score"), "60");
  EXPECT_EQ(Shown("PVPupPanel/text_mode"), "One on one");
}

TEST_F(ClassicDuelWindows, TheCountBeforeAMatchGoesRoundUntilItIsCalledOff) {
  Open(PanelName::PVPPreparePanel);
  std::set<std::string> numbers;
  // Samples are a second apart and the set drops repeats. A count that stood still or came back to
  // a number within four seconds would leave fewer than 4.
  for (int second = 0; second < 4; ++second) {
    Advance(1);
    numbers.insert(Shown("PVPPreparePanel/text_count"));
  }
  EXPECT_EQ(numbers.size(), 4u);
  Tap(PanelName::PVPPreparePanel, "com_wait");
  EXPECT_FALSE(windows.PanelIsShow(PanelName::PVPPreparePanel));
}

TEST_F(ClassicDuelWindows, TheOtherSearchEndsByItselfAndGivesOneTicketBack) {
  ItemManager& items = ItemManager::Instance();
  const int tickets = items.GetItem(ItemType::Ticket);
  // Two are taken so that one given back can be told from both: from 10 tickets 8 are left, and 9
  // must be there at the end.
  items.AddItem(ItemType::Ticket, -2);
  Open(PanelName::PairWindow);
  Advance(31);
  EXPECT_FALSE(windows.PanelIsShow(PanelName::PairWindow));
  EXPECT_EQ(items.GetItem(ItemType::Ticket), tickets - 1);
}

TEST_F(ClassicDuelWindows, RewardsAreListedFromTheTopAndTheBetterOfBothTiersIsHis) {
  TestNeed::Instance().noGuid = true;
  const auto& tiers = ConfigManager::Instance().lstPvpRankEntity;
  const PvpRankEntity& better = tiers[5];
  // Each mode gets the lowest score of its tier, 3 for solo and 5 for multi, so his own line must
  // follow multi.
  PvpMgr::SetScore(TierRange(tiers[3]).min, PvpMode::Solo);
  PvpMgr::SetScore(TierRange(better).min, PvpMode::Multi);
  Open(PanelName::PvpRankAwardWindow);
  windows.HidePanelNew(PanelName::GameTipWindow);
  Advance(1);
  const auto countOf = [](std::string_view reward) {
    return std::to_string(ItemManager::AnalysisCode(reward).getCount);
  };
  // The first row shows the last tier of the table, so the list runs against the table's order.
  EXPECT_EQ(Shown("PvpRankAwardWindow/list_rank/0/text_award"), countOf(tiers[tiers.size() - 1].updradeReward));
  EXPECT_EQ(Shown("PvpRankAwardWindow/com_my/text_award"), countOf(better.updradeReward));
  Tap(PanelName::PvpRankAwardWindow, "btn_season");
  EXPECT_EQ(Shown("PvpRankAwardWindow/com_my/text_award"), countOf(better.seasonReward));
}

TEST_F(ClassicDuelWindows, TwoHaveNoNameAndCloseAllTheSame) {
  const struct {
    const char *package, *name, *button;
    void (*bind)(ui::Panel&);
  } frames[] = {{"Common", "RankWindow", "btn_close", &RankWindow::Bind},
                {"Fight", "PVPRecordPanel", "btn_rebirth", &PVPRecordPanel::Bind},
                {"Fight", "PVPRecordPanel", "btn_back", &PVPRecordPanel::Bind}};
  // Nothing here goes through ShowPanelNew, so the package must be loaded before windows are
  // created from it.
  windows.LoadPackage(UIPackageName::Fight);
  for (const auto& frame : frames) {
    // A tap hides the window, so PVPRecordPanel is built anew for its second button.
    ui::Panel& window = Ui().Packages().Create(frame.package, frame.name);
    windows.SetPanelParentByNodeType(GComNodeType::FrontTips, window);
    frame.bind(window);
    Frames();
    Tap(window.Child(frame.button));
    EXPECT_FALSE(window.Visible()) << frame.button;
  }
}

TEST_F(ClassicDuelWindows, TheBoardWindowTurnsBetweenBothModes) {
  // With a score in multi alone, the 0 before the tap and the 22 after it show which mode is on
  // view.
  PvpMgr::UploadScore(22, PvpMode::Multi);
  Open(PanelName::PvpRankWindow);
  EXPECT_EQ(Shown("PvpRankWindow/com_selfrank/text_rankpoint"), "0");
  Tap(PanelName::PvpRankWindow, "btn_more");
  Advance(1);
  EXPECT_EQ(Shown("PvpRankWindow/com_selfrank/text_rankpoint"), "22");
  EXPECT_FALSE(windows.PanelIsShow(PanelName::BuyBgWindow));
}

}  // namespace
