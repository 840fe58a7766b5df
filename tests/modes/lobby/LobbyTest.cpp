/*
 * Follows a player from the lobby into a match: the ticket, the search, the board's reply, the
 * opponents and the loading, and also the season's reward, the shop and the mode panel. Search
 * pays a ticket and runs until the fake platform has been asked; Reply then answers the oldest
 * request and lets two frames pass. Tests compare starts and the ticket count with the values from
 * before the search.
 */
#include <set>

#include "engine/scene/Template.h"
#include "game/core/GameController.h"
#include "game/core/LoadingSceneManager.h"
#include "game/core/TestNeed.h"
#include "game/core/TimeMgr.h"
#include "game/data/rows/PvpEntity.h"
#include "game/modes/pvp/lobby/PVPPanel.h"
#include "game/modes/pvp/lobby/StartMatch.h"
#include "game/progression/ItemManager.h"
#include "game/progression/modes/PvpMgr.h"
#include "game/progression/modes/PvpShopManager.h"
#include "game/progression/modes/RankMgr.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/panels/AnnoWindow.h"
#include "game/ui/panels/MapPanel.h"
#include "game/ui/panels/PVPPanel.h"
#include "game/ui/panels/PvpMatchingWindow.h"
#include "game/ui/panels/WeapontypeWindow.h"
#include "game/ui/panels/WuqikuPanel.h"
#include "tests/modes/lobby/FakeBoards.h"
#include "tests/ui/GameWindows.h"

namespace {

class Lobby : public GameWindows {
 protected:
  // Up to the moment at which the board is asked.
  void Search(PvpMode mode) {
    const size_t before = service.asked.size();
    // StartGame doesn't take the ticket, it gives one back when a search comes to nothing. The
    // payment must therefore be made here.
    ItemManager::Instance().AddItem(ItemType::Ticket, -1);
    pvp.StartGame(mode, [this] { ++starts; });
    // The queue may still hold requests of earlier searches, so growth is awaited and not merely a
    // queue that isn't empty. A failed ASSERT leaves this helper alone, not the test.
    ASSERT_TRUE(AdvanceUntil([&] { return service.asked.size() > before; }, 15));
  }
  void Reply(const CommonRankData& board) {
    service.Answer(board);
    Frames(2);
  }
  static int Tickets() { return ItemManager::Instance().GetItem(ItemType::Ticket); }

  // Declared first, so the fake platform is in place before the members below are set up.
  FakeBoards& service = FakeBoards::Install();
  PvpMgr& pvp = PvpMgr::Instance();
  const int ticketsAtFirst = Tickets();
  int starts = 0;
};

TEST_F(Lobby, OpponentsComeFromTheBoardAndAreMadeUpWhereItEnds) {
  CommonRankData board = FakeBoards::Board();
  // His own row says 60 while myRank says 0, and 60 is the score expected below.
  board.ranks = {{.uid = "a", .nickname = "Ann*3", .score = 9000}, {.uid = FakeBoards::kOwnId, .score = 60}};
  Search(PvpMode::Multi);
  Reply(board);

  EXPECT_EQ(starts, 1);
  EXPECT_EQ(Tickets(), ticketsAtFirst - 1);
  EXPECT_FALSE(windows.PanelIsShow(PanelName::PvpMatchingWindow));
  EXPECT_EQ(PvpMgr::GetScore(PvpMode::Multi), 60);
  EXPECT_EQ(PvpMgr::GetPvpEnterCountPeriod(PvpMode::Multi), 1);
  EXPECT_EQ(GameController::Instance().CurPvpEntity()->prefab, "Pvp_Multi_01");
  // Seven others are needed. The board yields Ann, his own row is left out, and six without a uid
  // fill the rest.
  ASSERT_EQ(pvp.pvpPlayerList.size(), 7u);
  EXPECT_EQ(std::ranges::count(pvp.pvpPlayerList, "Ann", &Player::nickname), 1);
  EXPECT_EQ(std::ranges::count(pvp.pvpPlayerList, Player::kNoUid, &Player::uid), 6);
  for (const Player& other : pvp.pvpPlayerList) {
    // The scores lie between 10 and 110, so Ann doesn't bring her 9000 along.
    EXPECT_NEAR(other.score, 60, 50);
    EXPECT_EQ(other.equipEntityList.size(), 4u);
  }
}

TEST_F(Lobby, AReplyCountsOnlyForTheSearchThatIsStillOpen) {
  Search(PvpMode::Multi);
  Tap(PanelName::PvpMatchingWindow, "btn_close");
  Reply(FakeBoards::Board());
  EXPECT_EQ(Tickets(), ticketsAtFirst);

  Search(PvpMode::Multi);
  Tap(PanelName::PvpMatchingWindow, "btn_close");
  // Two requests are now waiting, that of the closed search and that of the open one. The first
  // reply goes to the closed one and must change nothing; the second starts the duel.
  Search(PvpMode::Solo);
  Reply(FakeBoards::Board());
  EXPECT_EQ(starts, 0);
  EXPECT_TRUE(pvp.pvpPlayerList.empty());
  EXPECT_NE(GameController::Instance().missionType, MissionType::Pvp);
  EXPECT_TRUE(windows.PanelIsShow(PanelName::PvpMatchingWindow));

  Reply(FakeBoards::Board());
  EXPECT_EQ(starts, 1);
  EXPECT_EQ(pvp.pvpPlayerList.size(), 1u);
}

TEST_F(Lobby, ASearchMayDoWithoutTheBoard) {
  // Off line the search must finish without a single request, and the opponent is made up.
  pvp.offLine = true;
  pvp.StartGame(PvpMode::Solo, [this] { ++starts; });
  ASSERT_TRUE(AdvanceUntil([this] { return starts > 0; }, 15));
  EXPECT_TRUE(service.asked.empty());
  EXPECT_EQ(pvp.pvpPlayerList.at(0).uid, Player::kNoUid);
}

TEST_F(Lobby, SuccessiveDuelsBringOpponentsWhoLookDifferent) {
  for (const Duellist& one : pvp.duellists) EXPECT_TRUE(LoadTemplate(one.model)) << one.model;
  std::set<const Duellist*> met;
  // The nickname leads back to the duellist, and the set holds addresses. Eight of them after
  // eight duels mean that none came twice.
  for (int duel = 0; duel < 8; ++duel) {
    pvp.GenerateOpponents(PvpMode::Solo);
    met.insert(&pvp.DuellistOf(pvp.pvpPlayerList.at(0).nickname));
  }
  EXPECT_EQ(met.size(), 8u);
}

TEST_F(Lobby, ASeasonsRewardThatIsOwedIsAnnouncedOnce) {
  PvpMgr::SetHeightScore(60);
  PVPPanel::RewardCompensate();
  EXPECT_TRUE(windows.PanelIsShow(PanelName::AnnoWindow));
  EXPECT_EQ(PvpMgr::GetHeightScore(), 0);
  // The window is removed so that the last check can see only one opened by the second call.
  windows.DestroyPanel(PanelName::AnnoWindow);
  PVPPanel::RewardCompensate();
  EXPECT_FALSE(windows.PanelIsShow(PanelName::AnnoWindow));
}

TEST_F(Lobby, WithoutAMapTheTicketComesBack) {
  Search(PvpMode::None);  // no map is of that mode
  Reply(FakeBoards::Board());
  // No start, the ticket returned and no match counted, compared in one go.
  EXPECT_EQ(std::tuple(starts, Tickets(), PvpMgr::PvpEnterCount()), std::tuple(0, ticketsAtFirst, 0));
  EXPECT_FALSE(windows.PanelIsShow(PanelName::PvpMatchingWindow));
}

TEST_F(Lobby, AMatchThatCannotBeLoadedGivesTheTicketBack) {
  // First the scene itself is missing, then the scene exists and its prefab is missing.
  for (const bool lacksScene : {true, false}) {
    PvpEntity map;
    map.scene = lacksScene ? "Nowhere" : "CJ_01_Sunny";
    map.prefab = "Nothing";
    // The controller keeps a pointer to this local row, so it is reset at the end of the pass,
    // before the row goes out of scope.
    GameController::Instance().SetCurPvpEntity(&map);
    const int before = Tickets();
    // The argument says what a failed load gives back. No ticket was paid here, so the count rises
    // by one.
    LoadingSceneManager::Instance().LoadScene({ItemType::Ticket, 1});
    ASSERT_TRUE(
        AdvanceUntil([&] { return windows.PanelIsShow(PanelName::MapPanel) && !LoadingSceneManager::IsLoading(); }));
    EXPECT_EQ(Tickets(), before + 1) << map.scene;
    EXPECT_THAT(TakeErrors(), testing::Not(testing::IsEmpty()));
    GameController::Instance().SetCurPvpEntity(nullptr);
  }
}

TEST_F(Lobby, BeginnersAndLosersMeetTheWeakest) {
  const struct {
    int score, matches, losses;
    bool isSpared;
  } cases[] = {{110, 0, 0, true}, {110, 5, 2, true}, {110, 5, 1, false}, {2480, 0, 3, false}};
  for (const auto& player : cases) {
    PvpMgr::SetScore(player.score, PvpMode::Multi);
    PvpMgr::SetPvpEnterCount(player.matches);
    PvpMgr::SetPvpRepeatFailCount(player.losses);
    std::set<int> levels;
    // One call might yield equal levels by chance, so ten are gathered. Spared means that level 3
    // alone turned up, not spared that at least two levels did.
    for (int match = 0; match < 10; ++match) {
      for (const int level : PvpMgr::InitOthersLevel(PvpMode::Multi)) levels.insert(level);
    }
    EXPECT_EQ(levels == std::set{3}, player.isSpared) << player.score << " " << player.losses;
    EXPECT_EQ(levels.size() > 1, !player.isSpared);
  }
}

TEST_F(Lobby, ClosesTenMinutesBeforeTheWeekEnds) {
  // With 601 seconds left solo is open; after 1.1 more, 599.9 are left and it is closed. Multi,
  // which gets no settle time here, counts as closing.
  RankMgr::SetSettleTime(RankMode::PVP_Solo, TimeMgr::Instance().NowTime().AddSeconds(601));
  EXPECT_FALSE(IsSeasonClosing(PvpMode::Solo));
  EXPECT_TRUE(IsSeasonClosing(PvpMode::Multi));
  Advance(1.1);
  EXPECT_TRUE(IsSeasonClosing(PvpMode::Solo));
}

TEST_F(Lobby, TheShopOfTheSpecialModesIsRestockedToo) {
  TestNeed::Instance().noGuid = true;
  // One purchase has raised the price to 400. The board's reply clears the count, and the price
  // falls back to 300.
  PvpShopManager::SetBuyCountById("2");
  windows.ShowPvpShopPanel(false);
  Advance(1);
  EXPECT_EQ(Shown("PvpShopPanel/list_all/1/btn_buy/text_number"), "400");
  Reply(FakeBoards::Board());
  EXPECT_EQ(Shown("PvpShopPanel/list_all/1/btn_buy/text_number"), "300");
}

TEST_F(Lobby, ALauncherIsSentToTheRiflesAndCostsNothing) {
  TestNeed::Instance().noGuid = true;
  ItemManager::Instance().AddAllReward("Weapon_201_1", Popup::No);
  WeaponManager::Instance().SelectWeapon("201");
  windows.ShowPanelNew(PanelName::PVPPanel);
  // The panel has asked more than once: the first request gets an empty object, the next a proper
  // board.
  service.Answer("{}");
  Reply(FakeBoards::Board());
  Advance(1);
  ui::Panel& solo = Child<ui::List>(PanelName::PVPPanel, "list_model").Row(0);
  Tap(solo.Child("btn_unlink"));
  // The tap has asked for the board again. The score is cut off, not rounded: 1234.9 becomes
  // 1,234.
  Reply(FakeBoards::Board(1234.9f));
  EXPECT_EQ(solo.Child<ui::Text>("text_rank").GetText(), "1,234");

  Tap(solo);
  Tap(PanelName::PVPPanel, "btn_start");
  Advance(1);
  Tap(PanelName::WeapontypeWindow, "box/btn_shenji");
  EXPECT_TRUE(windows.PanelIsShow(PanelName::WuqikuPanel));
  EXPECT_FALSE(windows.PanelIsShow(PanelName::PVPPanel));
  // The start was turned into a visit to the weapons, so no ticket may be gone.
  EXPECT_EQ(Tickets(), ticketsAtFirst);
}

}  // namespace
