/*
 * Covers racing scores, track passes, car levels and the extra missions that point at main or
 * racing missions. Two tests put their own table into the file store through the preparation
 * handed to GameTest, so row indexes and most expected numbers follow from the cells written in
 * the test. Scores are read from the ranking board, which answers through a callback as game time
 * moves on.
 */
#include <gmock/gmock.h>

#include "engine/storage/FileStore.h"
#include "game/core/GameController.h"
#include "game/data/ConfigManager.h"
#include "game/data/TableFile.h"
#include "game/data/rows/ExMissionEntity.h"
#include "game/data/rows/MissionEntity.h"
#include "game/data/rows/RacingCarEntity.h"
#include "game/data/rows/RacingEntity.h"
#include "game/menus/MissionStart.h"
#include "game/progression/ItemManager.h"
#include "game/progression/campaign/ExMissionMgr.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/modes/RacingCarMgr.h"
#include "game/progression/modes/RacingMgr.h"
#include "game/sdk/CommonRank.h"
#include "tests/sdk/StandIn.h"
#include "tests/support/GameTest.h"

namespace {

float OwnScoreOnRacingBoard(GameTest& game) {
  float score = 0;
  // The first second lets an upload reach the board before it is asked for; the one after the
  // request lets the callback run while score, captured by reference, still exists.
  game.Advance(1);
  CommonRank::Instance().GetRankR100(CommonRank::kRacingLoop, {},
                                     [&](const CommonRankData& board) { score = board.myRank.value().score; });
  game.Advance(1);
  return score;
}

TEST(RacingRecords, OnlyABetterScoreIsKeptAndOneMadeOfflineIsNeverSent) {
  GameTest game;
  RacingMgr& racing = RacingMgr::Instance();
  racing.UpdateBestScore(700);
  racing.UpdateBestScore(600);
  EXPECT_EQ(OwnScoreOnRacingBoard(game), 700);

  SetParameterFile(game, R"({"standIn":{"online":false}})");
  racing.UpdateBestScore(900);
  SetParameterFile(game, "{}");
  // Back online, 900 does not beat the 900 kept while offline, so it is not sent and the board
  // stays at 700.
  racing.UpdateBestScore(900);
  EXPECT_EQ(racing.BestScore(), 900);
  EXPECT_EQ(OwnScoreOnRacingBoard(game), 700);
}

TEST(RacingRecords, TheFirstEntryOfATrackWinsAndAnUnknownTrackIsNeverPassed) {
  GameTest game;
  RacingMgr& racing = RacingMgr::Instance();
  racing.Load(RacingDatas{.lstRacingData = {{"Racing_01_02", true}, {"Racing_01_02", false}}});
  racing.RegisterPass("Racing_09_09");
  EXPECT_TRUE(racing.CheckPass("Racing_01_02"));
  EXPECT_FALSE(racing.CheckPass("Racing_09_09"));
  EXPECT_EQ(racing.GetRacingDataList().size(), ConfigManager::Instance().lstRacingEntity.size());
}

TEST(RacingCars, TheLongestColumnGivesTheTopLevelAndTheFirstCarIsFree) {
  GameTest game([] {
    // Nitrogen has four entries, which makes 3 the top level as levels count from 0. The
    // unreadable x keeps its place, so 4.5 is the value at level 3, where the hp column has ended
    // and gives 0.
    Files().Put(TableFile::PathOf("RacingCar.data"),
                TableFile::Pack({"id", "hp", "nitrogen"}, {{"101", "10|20|30", "1|2|x|4.5"}, {"102", "90|25", "3"}}));
  });
  RacingCarMgr& cars = RacingCarMgr::Instance();
  EXPECT_EQ(cars.CurCarID(), "101");
  EXPECT_TRUE(cars.CheckCarUnlock("101"));
  EXPECT_FALSE(cars.CheckCarUnlock("102"));
  // 30 is the best of car 101; the 90 of car 102, still locked, is left out.
  EXPECT_EQ(cars.GetTopStats().hp, 30);

  ASSERT_EQ(cars.GetMaxLevel("101"), 3);
  for (int level = 0; level < 3; ++level) cars.UpgradeCar("101");
  EXPECT_EQ(cars.GetMaxHp("101"), 0);
  EXPECT_EQ(cars.GetCarNowNit("101"), 4.5f);

  const auto& rows = ConfigManager::Instance().lstRacingCarEntity;
  // Neighbours wrap around: left of the first row is the last, and right of the last is the first.
  EXPECT_EQ(RacingCarMgr::GetLeftEntity(rows[0]), &rows[1]);
  EXPECT_EQ(RacingCarMgr::GetRightEntity(rows[1]), &rows[0]);
}

TEST(ExtraMissions, FollowTheProgressOfWhatTheyPointAtAndStartItForFree) {
  GameTest game([] {
    // The third row points at a mission that does get passed, but under the type Tower, so it does
    // not count as passed, pays 0 and starts nothing.
    Files().Put(TableFile::PathOf("ExMission.data"),
                TableFile::Pack({"id", "missionId", "missionType"}, {{"Task_01_01", "Main_01_01", "Main"},
                                                                     {"Task_01_09", "Racing_01_03", "Racing"},
                                                                     {"Task_02_01", "Main_01_01", "Tower"}}));
  });
  const auto& rows = ConfigManager::Instance().lstExMissionEntity;
  const auto chapter = ExMissionMgr::GetExChapterList(1);
  // Marking the row does not pass it; the answer comes from the mission it points at.
  ExMissionMgr::Instance().SetLevelPass(rows[0]);
  EXPECT_FALSE(ExMissionMgr::CheckTheFirstExIsPass());

  MissionsManager::Instance().RegisterMainPass("Main_01_01");
  EXPECT_TRUE(ExMissionMgr::CheckTheFirstExIsPass());
  EXPECT_TRUE(ExMissionMgr::CheckLevelPassLast(rows[1]));
  EXPECT_FALSE(ExMissionMgr::CheckLevelPass(rows[2]));
  EXPECT_EQ(ExMissionMgr::GetNowChapterLevel(chapter), 1);
  EXPECT_EQ(ExMissionMgr::GetPlayerNowInChapter(), 1);

  RacingMgr::Instance().RegisterPass("Racing_01_03");
  EXPECT_TRUE(ExMissionMgr::CheckTheNineCarGet());
  // The level is an index into the chapter's two rows and stays on the last one, while the
  // player's chapter moves on to 2.
  EXPECT_EQ(ExMissionMgr::GetNowChapterLevel(chapter), 1);
  EXPECT_EQ(ExMissionMgr::GetPlayerNowInChapter(), 2);

  EXPECT_EQ(ExMissionMgr::GetEntityReward(rows[1]), 100);
  EXPECT_NE(ExMissionMgr::GetEntityIcon(rows[0]), ExMissionMgr::GetEntityIcon(rows[1]));
  EXPECT_EQ(ExMissionMgr::GetEXmissionTitle(rows[1]), "The Long Road");
  EXPECT_EQ(ExMissionMgr::GetEntityReward(rows[2]), 0);

  EXPECT_TRUE(ExMissionMgr::CheckMissionIsEXmission(1, 1));
  EXPECT_FALSE(ExMissionMgr::CheckMissionIsEXmission(1, 2));
  ExMissionMgr::Instance().SetLevelAniPass(rows[1]);
  EXPECT_TRUE(ExMissionMgr::Instance().CheckLevlAniShow(rows[1]));
  EXPECT_FALSE(ExMissionMgr::Instance().CheckLevlAniShow(rows[0]));

  const int stamina = ItemManager::Instance().GetItem(ItemType::Power);
  MissionStart::StartGame(rows[2]);
  EXPECT_FALSE(MissionStart::IsRunning());
  MissionStart::StartGame(rows[0]);
  EXPECT_TRUE(MissionStart::IsRunning());
  EXPECT_EQ(GameController::Instance().CurMissionEntity()->id, "Main_01_01");
  EXPECT_EQ(ItemManager::Instance().GetItem(ItemType::Power), stamina);
}

}  // namespace
