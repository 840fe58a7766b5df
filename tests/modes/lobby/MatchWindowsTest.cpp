/*
 * Checks the windows around a match: the line-up before a round, the table while he is dead, the
 * result and the new score, and also the reckoning of tokens and a step of the ladder. Each match
 * window gets an item by shared pointer, with standings and callbacks, and Standings supplies the
 * same four players throughout. Tests let time pass or tap, then compare the shown texts with that
 * data and with the items held.
 */
#include "attic/modes/pvp/LabPvpScoreItem.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/PvpRankEntity.h"
#include "game/modes/pvp/PvpRecords.h"
#include "game/modes/pvp/results/TierRange.h"
#include "game/progression/ItemManager.h"
#include "game/progression/modes/PvpMgr.h"
#include "game/ui/panels/PVPupPanel.h"
#include "game/ui/panels/PvpAccomplishWindow.h"
#include "game/ui/panels/PvpMissionBiefingPanel.h"
#include "game/ui/panels/PvpTabWindow.h"
#include "tests/ui/GameWindows.h"

namespace {

class MatchWindows : public GameWindows {
 protected:
  // Two a side; the player is second in his team, which leads 5 to 4.
  static PvpStandings Standings() {
    const auto line = [](const char* name, PvpCamp camp, int kills, int change) {
      return PvpPlayerRecord{
          .player = {.nickname = name, .weapon = "101"}, .camp = camp, .killNum = kills, .scoreChange = change};
    };
    // The first name carries text markup, which the result window must show as plain characters.
    PvpStandings standings{{line("[size=200]Mate", PvpCamp::Allied, 3, 24), line("Me", PvpCamp::Allied, 2, 20)},
                           {line("Foe", PvpCamp::Enemy, 4, -6), line("Other", PvpCamp::Enemy, 0, -7)}};
    standings.allied[1].isSelf = true;
    return standings;
  }
  static int Held(ItemType type) { return ItemManager::Instance().GetItem(type); }
};

TEST_F(MatchWindows, TokensAreReckonedInSinglePrecisionAndCutOff) {
  EXPECT_EQ(PvpTokens::Reckon(50, 20, 2, 0).Total(), 126);
  // 12 percent of 126 is 15.12, of which 15 are paid.
  EXPECT_EQ(PvpTokens::Reckon(50, 20, 2, 0.12f).suit, 15);
  // The factor 1.4 makes 1.4 out of 1, and the fraction is dropped.
  EXPECT_EQ(PvpTokens::Reckon(1, 0, 0, 0).Total(), 1);
}

TEST_F(MatchWindows, TheResultPaysOnceAndLeadsToTheNewScore) {
  const struct {
    PvpMode mode;
    bool won;
    // An index of 1 adds 15 to a lost multi match and 45 to a won one; 9 adds nothing.
    int rewardIndex, tokens;
  } cases[] = {{PvpMode::Solo, false, 2, 77},    // (30 + 15 + 10) * 1.4
               {PvpMode::Multi, false, 9, 63},   // (35 + 0 + 10) * 1.4
               {PvpMode::Multi, false, 1, 84},   // (35 + 15 + 10) * 1.4
               {PvpMode::Multi, true, 1, 126}};  // (35 + 45 + 10) * 1.4
  PvpMgr::SetScore(20, PvpMode::Multi);
  for (const auto& match : cases) {
    const auto result = std::make_shared<PvpResultItem>();
    result->mode = match.mode;
    result->won = match.won;
    result->standings = Standings();
    result->headShotKills = 1;
    result->rewardIndex = match.rewardIndex;
    // Read anew for each match, after which Pay runs once and the window opens. A window that paid
    // as well would double the difference.
    const int before = Held(ItemType::Token);
    result->Pay();
    windows.ShowPanelNew(PanelName::PvpAccomplishWindow, result);
    EXPECT_EQ(Held(ItemType::Token) - before, match.tokens);
  }
  Advance(1);
  EXPECT_EQ(Shown("PvpAccomplishWindow/com_own/list_info/0/text_name"), "[size=200]Mate");
  EXPECT_EQ(Shown("PvpAccomplishWindow/com_own/list_info/1/text_change"), "(+20)");
  EXPECT_TRUE(ui::FindShown("PvpAccomplishWindow/com_own/list_info/0/gloader_first"));
  // Foe has more kills than Mate, 4 against 3, and still gets no mark: it belongs to the first of
  // the player's own team.
  EXPECT_FALSE(ui::FindShown("PvpAccomplishWindow/com_other/list_info/0/gloader_first"));

  // The board has not got the score: the window doesn't pretend that it has.
  Tap(PanelName::PvpAccomplishWindow, "btn_next");
  Advance(2);
  EXPECT_EQ(Shown("PVPupPanel/text_score"), "20");
  EXPECT_THAT(Shown("PVPupPanel/text_next"), testing::HasSubstr("not counted"));

  // The panel must be gone first, so that the next tap shows it afresh with the new score.
  windows.HidePanelNew(PanelName::PVPupPanel);
  // 20 before the match and the 20 he gained make 40, which is also enough for the next tier.
  PvpMgr::SetScore(40, PvpMode::Multi);
  Tap(PanelName::PvpAccomplishWindow, "btn_next");
  Advance(2);
  EXPECT_EQ(Shown("PVPupPanel/text_score"), "40");
  Tap(PanelName::PVPupPanel, "btn_back");
  Advance(1);
  EXPECT_EQ(Shown("PVPScorePanel/text_title"), "Promoted");
}

TEST_F(MatchWindows, TheLineUpEndsAfterFiveSecondsAndSoonerBetweenRounds) {
  // Standings without a kill stand for the first round, which has the longer line-up.
  PvpStandings fresh = Standings();
  for (PvpPlayerRecord& record : fresh.allied) record.killNum = 0;
  for (PvpPlayerRecord& record : fresh.enemy) record.killNum = 0;
  for (const auto& [standings, seconds] : {std::pair(fresh, 5), {Standings(), 3}}) {
    SCOPED_TRACE(seconds);
    int ended = 0;
    const auto item = std::make_shared<PvpBriefingItem>();
    item->standings = standings;
    item->hideAction = [&] { ++ended; };
    windows.ShowPanelNew(PanelName::PvpMissionBiefingPanel, item);
    // For five seconds the checks fall at 3.5, at 4.9 and after 5.1: with 1.5 seconds left it
    // shows 01, with 0.1 left Start, and then it is over.
    Advance(seconds - 1.5f);
    EXPECT_EQ(Shown("PvpMissionBiefingPanel/text_time"), "01");
    Advance(1.4f);
    EXPECT_EQ(Shown("PvpMissionBiefingPanel/text_start"), "Start");
    EXPECT_EQ(ended, 0);
    Advance(0.2f);
    // Hiding it once more after its time must not run hideAction a second time.
    windows.HidePanelNew(PanelName::PvpMissionBiefingPanel);
    EXPECT_EQ(ended, 1);
  }
}

TEST_F(MatchWindows, TheTableFollowsTheMatchAndSellsARevivalOnlyToTheDead) {
  // The window shares these standings with the test, so a kill added later must reach the open
  // table.
  const auto standings = std::make_shared<PvpStandings>(Standings());
  bool isDead = true;
  const auto item = std::make_shared<PvpTabWindowItem>();
  item->die = true;
  item->killer = "Shot by Ada, 170 ft away";
  item->standings = standings;
  // Both callbacks work on isDead. Once relive has run, canRelive refuses and the button has to
  // go.
  item->canRelive = [&] { return isDead; };
  item->relive = [&] { isDead = false; };
  const auto open = [&](int diamonds) {
    ItemManager::Instance().SetItem(ItemType::Diamond, diamonds);
    windows.ShowPanelNew(PanelName::PvpTabWindow, item);
    Advance(0.7);
  };

  // A revival costs 10, so 9 diamonds are one too few and the tap on btn_re must leave him dead.
  open(9);
  EXPECT_EQ(Shown("PvpTabWindow/text_re"), "Back in 07");
  EXPECT_EQ(Shown("PvpTabWindow/text_killer"), item->killer);
  EXPECT_FALSE(ui::FindShown("PvpTabWindow/text_red")) << "it would hide the match";
  Tap(PanelName::PvpTabWindow, "btn_table");
  ++standings->enemy[1].killNum;
  Tap(PanelName::PvpTabWindow, "btn_re");
  EXPECT_TRUE(isDead);
  // The enemies had 4 and 0 kills, and the one just added makes 5. The text is there only since
  // btn_table was tapped.
  EXPECT_EQ(Shown("PvpTabWindow/text_red"), "5");
  // With the 0.7 seconds of open that makes 8.1, by which time the window has closed by itself.
  Advance(7.4);
  EXPECT_FALSE(windows.PanelIsShow(PanelName::PvpTabWindow));

  open(10);
  Tap(PanelName::PvpTabWindow, "btn_re");
  // The revival succeeds and takes the whole 10.
  EXPECT_EQ(std::tuple(isDead, Held(ItemType::Diamond)), std::tuple(false, 0));
  // He can pay again but is alive, so the money alone must not bring the button back.
  open(10);
  EXPECT_FALSE(ui::FindShown("PvpTabWindow/btn_re")) << "nobody comes back now";
}

TEST_F(MatchWindows, AStepOfTheLadderIsCurrentFromItsMinimumToBelowItsMaximum) {
  ui::Panel& step = Ui().Packages().Create("UI", "LabPvpScoreItem");
  const PvpRankEntity& tier = *ConfigManager::Instance().GetPvpRankEntityByLevel(2);
  const TierRange range(tier);
  // One below the minimum is outside, the minimum is inside and the maximum is outside again.
  for (const auto& [score, isCurrent] : {std::pair(range.min - 1, 0), {range.min, 1}, {range.max, 0}}) {
    LabPvpScoreItem::Init(step, tier, PvpMode::Solo, score);
    EXPECT_EQ(step.GetController("contro_sc").Page(), isCurrent) << score;
  }
  EXPECT_EQ(step.As<ui::Label>().Title(), "Coins");
  // It was created by hand and given to no window, so the test has to dispose of it.
  step.Dispose();
}

}  // namespace
