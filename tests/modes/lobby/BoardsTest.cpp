/*
 * Follows the leaderboards from the service's reply to the screen: how untidy rows are parsed,
 * what a new period resets, when a score is stored and what the windows show. Several tests
 * install FakeBoards, which holds requests in asked until the test hands out a reply with Answer,
 * oldest request first. A reply is given two frames to take effect before anything is checked.
 * Scores, periods and counters live in static managers, so each test sets the values that it
 * compares.
 */
#include "attic/progression/PvpRequestUrl.h"
#include "game/core/GameManager.h"
#include "game/core/TimeMgr.h"
#include "game/progression/modes/AgentMgr.h"
#include "game/progression/modes/PvpMgr.h"
#include "game/progression/modes/PvpShopManager.h"
#include "game/progression/modes/RankMgr.h"
#include "game/ui/panels/NewrankPanel.h"
#include "game/ui/panels/UserDetailWindow.h"
#include "tests/modes/lobby/FakeBoards.h"
#include "tests/ui/GameWindows.h"

namespace {

// Adds one step to the window fixture: opening the board of a given mode and letting it settle.
class Leaderboards : public GameWindows {
 protected:
  void Open(RankMode mode) {
    // Set before the panel is shown, because ShowPanelNew is not told which board to open.
    windows.rankMode = mode;
    windows.ShowPanelNew(PanelName::NewrankPanel);
    Advance(0.5);
  }
};

TEST_F(Leaderboards, RowsAreReadWhateverTheyHold) {
  GameManager::Instance().SetCountryId(7);
  const struct {
    const char *nickname, *info, *name, *country;
  } cases[] = {{"Ann*12", "5", "Ann", "12"},
               {"Ann*99", "5", "Ann", "0"},
               {"A*b*c", "5", "A", "5"},
               {"*3", "", "", "3"},
               {"Ann", "", "Ann", "0"}};
  for (const auto& row : cases) {
    const Player player = RankMgr::ParsePlayer({.nickname = row.nickname, .info = row.info}, RankMode::PVP_Solo, false);
    EXPECT_EQ(player.nickname, row.name) << row.nickname;
    EXPECT_EQ(player.country, row.country) << row.nickname;
    // The rows above name no weapon, so the parser falls back to this one.
    EXPECT_EQ(player.realWeapon, "101");
    EXPECT_EQ(player.rank, 0);
  }

  // A row without a nickname and with an unreadable field in its info: the x becomes an agent
  // score of 0 and the fields after it are still read.
  const CommonRankItem nameless{.rankNum = 4, .score = 104.9f, .info = "1_2*102_900_x_6_107_2_9_9_7_3_1_12340_102"};
  const Player player = RankMgr::ParsePlayer(nameless, RankMode::PVP_Multi, true);
  // Places are counted from 0, so rankNum 4 is shown as rank 5. The score 104.9 loses its
  // fraction, and country 7 is the one set at the start.
  EXPECT_EQ(std::tuple(player.country, player.rank, player.score, player.level), std::tuple("7", 5, 104, 3));
  // The rate is 3 wins of 7, or 42.8, with the fraction cut off.
  EXPECT_EQ(std::tuple(player.fightPower, player.agentMaxScore, player.GetRateOfWin()), std::tuple(900, 0, 42));
  EXPECT_THAT(player.nickname, testing::MatchesRegex("Player_[a-zA-Z0-9]{4,7}"));
  Restart();
  // The made-up name must outlast a restart and be the same for another mode, so it has to be
  // stored and not drawn again.
  EXPECT_EQ(RankMgr::ParsePlayer(nameless, RankMode::PVP_Solo, false).nickname, player.nickname);
}

TEST_F(Leaderboards, ANewPeriodResetsItsOwnBoardAlone) {
  // Gives both boards period 5 to start from, before the counters are filled; a later change is
  // measured against it.
  for (const RankMode mode : {RankMode::PVP_Solo, RankMode::AGENT_Normal}) {
    RankMgr::UpdatePeriodMsg(mode, FakeBoards::Board(0, 5));
  }
  for (const PvpMode mode : {PvpMode::Solo, PvpMode::Multi}) {
    PvpMgr::SetPvpWinCountPeriod(mode, 3);
    PvpMgr::SetLevelUpReward(mode, 2, true);
  }
  PvpShopManager::SetBuyCountById("2");
  AgentMgr::SetMaxScoreLoop(800);
  const auto kept = [] {
    return std::tuple(PvpMgr::GetPvpWinCountPeriod(PvpMode::Solo), PvpMgr::CheckLevelUpReward(PvpMode::Solo, 2),
                      PvpShopManager::GetBuyCountById("2"), AgentMgr::MaxScoreLoop());
  };

  RankMgr::UpdatePeriodMsg(RankMode::PVP_Solo, FakeBoards::Board(0, 4));
  // If the older period 4 had been stored by the call before, 5 would now count as new and wipe
  // the counters. Their survival shows that it was ignored.
  RankMgr::UpdatePeriodMsg(RankMode::PVP_Solo, FakeBoards::Board(0, 5));
  RankMgr::UpdatePeriodMsg(RankMode::Racing_Loop, FakeBoards::Board(0, 6));
  EXPECT_EQ(kept(), std::tuple(3, true, 1, 800));
  RankMgr::UpdatePeriodMsg(RankMode::PVP_Solo, FakeBoards::Board(0, 6));
  // A new solo period clears the solo wins, the level reward and the shop purchases, but leaves
  // the endless mode's best alone.
  EXPECT_EQ(kept(), std::tuple(0, false, 0, 800));
  RankMgr::UpdatePeriodMsg(RankMode::AGENT_Normal, FakeBoards::Board(0, 6));
  EXPECT_EQ(AgentMgr::MaxScoreLoop(), 0);
  EXPECT_EQ(PvpMgr::GetPvpWinCountPeriod(PvpMode::Multi), 3);
  EXPECT_TRUE(PvpMgr::CheckLevelUpReward(PvpMode::Multi, 2));
}

TEST_F(Leaderboards, AnEndlessRunIsMeasuredByTheBestOfItsOwnWeek) {
  FakeBoards& service = FakeBoards::Install();
  const auto startRun = [] { AgentMgr::Instance().InitAgentMission(AgentMgr::Mode::LOOP, 1); };
  RankMgr::UpdatePeriodMsg(RankMode::AGENT_Normal, FakeBoards::Board(0, 5));
  AgentMgr::SetMaxScoreLoop(800);
  startRun();
  // The stored week has not ended, so the run starts without asking the service.
  EXPECT_TRUE(service.asked.empty());

  // Puts the end of the week at this moment, so the next start has to ask. The reply brings period
  // 6, and the best of week 5 no longer counts.
  RankMgr::SetSettleTime(RankMode::AGENT_Normal, TimeMgr::Instance().NowTime());
  startRun();
  service.Answer(FakeBoards::Board(0, 6));
  Frames(2);
  EXPECT_EQ(AgentMgr::MaxScoreLoop(), 0);
}

TEST_F(Leaderboards, AllCanBeTakenInAtOnceAndReadPlainly) {
  FakeBoards& service = FakeBoards::Install();
  RankMgr::InitSelfMsg();
  // Answers go to the waiting requests in the order they were made, so 10 reaches the solo board
  // and 20 the multi board.
  for (const float score : {10.f, 20.f, 30.f, 40.f}) service.Answer(FakeBoards::Board(score, 3));
  Frames(2);
  EXPECT_EQ(PvpMgr::GetScore(PvpMode::Solo), 10);
  EXPECT_EQ(PvpMgr::GetScore(PvpMode::Multi), 20);
  EXPECT_EQ(RankMgr::GetPeriod(RankMode::AGENT_Normal), 3);
  EXPECT_EQ(RankMgr::GetPeriod(RankMode::Racing_Loop), 3);

  float read = 0;
  PvpRequestUrl::GetPvpUserList([&](const CommonRankData& board, PvpMode) { read = board.myRank->score; },
                                PvpMode::Multi);
  PvpRequestUrl::SetRanks(7, PvpMode::Solo);
  // The four answered requests have left the queue, so index 0 is the first of the two made just
  // now.
  EXPECT_EQ(service.asked.at(0).rankType, "PVP_Multi");
  EXPECT_EQ(std::tuple(service.asked.at(1).rankType, service.asked.at(1).score), std::tuple("PVP_Solo", 7));
  service.Answer(FakeBoards::Board(50, 9));
  service.Answer(R"({"score":7})");
  Frames(2);
  EXPECT_EQ(read, 50);
  // The reply carried period 9, but a plain read hands the board to its callback and leaves the
  // stored period at 3.
  EXPECT_EQ(RankMgr::GetPeriod(RankMode::PVP_Multi), 3);
}

TEST_F(Leaderboards, APlaceHasItsRewardAndAStrangerKeepsHisNameAndFlag) {
  EXPECT_FALSE(RankMgr::GetRewardByRanking(1, RankMode::PVP_Solo).empty());
  // A mode without a board and a place far down the list both give an empty string, not an error.
  EXPECT_EQ(RankMgr::GetRewardByRanking(1, RankMode::NONE), "");
  EXPECT_EQ(RankMgr::GetRewardByRanking(1000000, RankMode::AGENT_Normal), "");

  PvpMgr& pvp = PvpMgr::Instance();
  EXPECT_EQ(PvpMgr::GetNameReal({.nickname = "Ann*3"}), "Ann");
  EXPECT_EQ(pvp.GetPlayerCountry({.nickname = "Ann*3"}), "3");
  // Neither the nickname nor the info tells a country, so one is chosen for this uid. Later calls
  // must return the same one, or the flag would change whenever the row is drawn.
  const std::string flag = pvp.GetPlayerCountry({.uid = "a", .nickname = "Ann"});
  const std::string name = PvpMgr::ParseRealPlayer({.uid = "a"}, false).nickname;
  for (int time = 0; time < 5; ++time) {
    EXPECT_EQ(pvp.GetPlayerCountry({.uid = "a", .nickname = "Ann"}), flag);
    EXPECT_EQ(PvpMgr::ParseRealPlayer({.uid = "a"}, false).nickname, name);
  }
}

TEST_F(Leaderboards, AScoreIsStoredOnlyWhenTheBoardHasTakenIt) {
  FakeBoards& service = FakeBoards::Install();
  PvpMgr::SetScore(20, PvpMode::Solo);
  int calls = 0;
  PvpMgr::UploadScore(-30, PvpMode::Solo, [&] { ++calls; });
  // 20 less 30 would be -10; what is sent stops at 0.
  EXPECT_EQ(service.asked.at(0).score, 0);
  // A reply without a score counts as a refusal: the old 20 stays and the callback is not run. The
  // second attempt below starts from 20 again.
  service.Answer("{}");
  Frames(2);
  EXPECT_EQ(std::tuple(PvpMgr::GetScore(PvpMode::Solo), calls), std::tuple(20, 0));

  PvpMgr::UploadScore(-30, PvpMode::Solo, [&] { ++calls; });
  service.Answer(R"({"score":0})");
  Frames(2);
  EXPECT_EQ(std::tuple(PvpMgr::GetScore(PvpMode::Solo), calls), std::tuple(0, 1));
}

TEST_F(Leaderboards, EachBoardAndTheOwnFileShowAScore) {
  // Only the multi board gets these counts: 3 wins in 7 games, which the file shows as 42%.
  PvpMgr::SetPvpEnterCountPeriod(PvpMode::Multi, 7);
  PvpMgr::SetPvpWinCountPeriod(PvpMode::Multi, 3);
  // Better than all his rivals'.
  PvpMgr::UploadScore(3000, PvpMode::Solo);
  PvpMgr::UploadScore(3100, PvpMode::Multi);
  RankMgr::SetRanks(RankMode::AGENT_Normal, 14200, 0, "0_1_1_14200_12");
  RankMgr::SetRanks(RankMode::Racing_Loop, 9000, 0, "0_1_1_0_0_101_0_0_0_0_0_1_12340_102");

  // The multi board stands last on purpose, since it is still open after the loop and the tap
  // below opens its file.
  const struct {
    RankMode mode;
    std::string score, achievement;
  } boards[] = {{RankMode::PVP_Solo, "3,000", "Partner III"},
                {RankMode::AGENT_Normal, "14,200", "Room 12"},
                {RankMode::Racing_Loop, "9,000", "12.34 KM"},
                {RankMode::PVP_Multi, "3,100", "Partner III"}};
  for (const auto& board : boards) {
    Open(board.mode);
    // The player leads every board, so the first row of the list and his own row must show the
    // same things.
    for (const std::string row : {"NewrankPanel/list_rank/0/", "NewrankPanel/com_selfrank/"}) {
      EXPECT_EQ(Shown(row + "text_ranknum"), "1");
      EXPECT_EQ(Shown(row + "text_rankpoint"), board.score);
      EXPECT_EQ(Shown(row + "text_level"), board.achievement);
    }
  }
  Tap(PanelName::NewrankPanel, "com_selfrank");
  EXPECT_EQ(Shown("UserDetailWindow/text_ranknum"), "3,100");
  EXPECT_EQ(Shown("UserDetailWindow/text_winrate"), "Share of wins: 42%");
}

TEST_F(Leaderboards, AReplyIsDrawnOnlyWhileItsBoardIsOnView) {
  FakeBoards& service = FakeBoards::Install();
  Open(RankMode::PVP_Solo);
  Tap(PanelName::NewrankPanel, "btn_nvnpage");
  // This answers the solo request, although the page has been changed since. Its 500 must not
  // appear on the page now open; the next answer belongs to that page.
  service.Answer(FakeBoards::Board(500));
  Frames(2);
  EXPECT_FALSE(ui::FindShown("NewrankPanel/com_selfrank"));
  service.Answer(FakeBoards::Board(30));
  Frames(2);
  EXPECT_EQ(Shown("NewrankPanel/com_selfrank/text_rankpoint"), "30");

  Tap(PanelName::NewrankPanel, "btn_1v1page");
  windows.DestroyPanel(PanelName::NewrankPanel);
  Frames(2);
  // The panel is gone when the reply arrives, yet the score is still stored; just the drawing
  // depends on the window.
  service.Answer(FakeBoards::Board(510));
  Frames(2);
  EXPECT_EQ(PvpMgr::GetScore(PvpMode::Solo), 510);
}

// Anything that went wrong would be an error in the log.
TEST_F(Leaderboards, AHundredOddRowsAndTheirFilesAreShownAsTheyAre) {
  // Holds markup, format marks, a name far too wide and one with a line break. They must come out
  // letter for letter, neither interpreted nor cut.
  const std::string names[] = {"[size=200]Huge",      "{0}{1}",     "狙击手", "a&b\\[",
                               std::string(300, 'W'), "two\nlines", "x"};
  // Has empty fields, text where numbers belong and numbers outside their range, such as
  // 2147483648, which is one more than an int can hold.
  const std::string infos[] = {"",
                               "_____________",
                               "999_9999*-4*x*401*450_1e30_-1_NaN_777_2147483648_0_5_1_2147483647_1_inf_nocar",
                               "../x_0*0*0*0*0*0*0*0_1_1_1_101",
                               "3_401*499*12*12_",
                               R"({"a":[1]})"};
  const float scores[] = {3e38f, -1, 0, 1234.9f, -3e38f};
  CommonRankData board = FakeBoards::Board();
  // The lists have 7, 6 and 5 entries, numbers without a common factor, so names, infos and scores
  // keep meeting in new combinations over the 100 rows.
  for (int place = 0; place < 100; ++place) {
    // Every third row has no uid, so strangers without an identity are drawn and opened too.
    board.ranks.push_back({.uid = place % 3 ? ToText(place) : "",
                           .nickname = names[place % std::size(names)],
                           .rankNum = place,
                           .score = scores[place % std::size(scores)],
                           .info = infos[place % std::size(infos)]});
  }
  // Ranks are shown one higher than rankNum, and this is the one value for which adding 1 does not
  // fit an int.
  board.ranks.back().rankNum = INT_MAX;

  FakeBoards& service = FakeBoards::Install();
  for (const RankMode mode : {RankMode::PVP_Solo, RankMode::AGENT_Normal, RankMode::Racing_Loop}) {
    Open(mode);
    service.Answer(board);
    Frames(2);
    ui::List& list = Child<ui::List>(PanelName::NewrankPanel, "list_rank");
    // The loop uses the list's index for board.ranks as well, so the counts have to match before
    // it starts.
    ASSERT_EQ(list.Count(), 100);
    for (int place = 0; place < list.Count(); ++place) {
      // Brings the row into view and lets a frame draw it before its text is read.
      list.RevealRow(place);
      Frames();
      ui::Text& name = list.Row(place).Child<ui::Text>("text_name");
      EXPECT_EQ(ui::TextOf(name), board.ranks[place].nickname);
      // Neither the 300 letters nor the line break may make the name taller than its row.
      EXPECT_LE(name.TextSize().y, list.Row(place).Size().y) << place;
      // The first seven rows already cover each name and each info once, so just these have their
      // file opened.
      if (place >= std::ssize(names)) continue;
      Tap(list.Row(place));
      EXPECT_EQ(Shown("UserDetailWindow/text_user"), board.ranks[place].nickname);
      windows.HidePanelNew(PanelName::UserDetailWindow);
      Advance(0.6);  // or it is a double tap
    }
  }
}

}  // namespace
