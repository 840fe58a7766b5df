/*
 * Puts a side task table into the file store before the game starts and checks lookups by mission
 * and by number, and what becomes of saved states when the table changes.
 */
#include <gmock/gmock.h>

#include "engine/storage/FileStore.h"
#include "game/data/TableFile.h"
#include "game/data/rows/SidetaskEntity.h"
#include "game/progression/campaign/SideTaskManager.h"
#include "tests/support/GameTest.h"

namespace {

GameTest::Preparation WithSideTasks(std::vector<TableFile::Cells> rows) {
  // The parameter ends with this call, so the lambda keeps its own copy of the rows for when the
  // game runs it.
  return [rows] {
    Files().Put(TableFile::PathOf("Sidetask.data"),
                TableFile::Pack({"id", "unlockMissionId", "missionType", "taskReward"}, rows));
  };
}

// "id" for each state, with "+" when its animation has been shown.
std::string SideTaskStates() {
  std::vector<std::string> states;
  for (const SideTaskData& state : SideTaskManager::Instance().Save().taskdatalist) {
    states.push_back(state.taskid + (state.showani ? "+" : ""));
  }
  return Join(states, " ");
}

TEST(SideTasks, AreFoundByTheirMissionAndByTheirNumbers) {
  // The numbers come from the id, Main_02_12 being 2 and 12; Other has none and must not upset the
  // search.
  GameTest game(WithSideTasks({{"Main_02_12", "Main_01_05"}, {"Other", "Main_01_06"}, {"Main_10_03", "Main_01_05"}}));
  EXPECT_THAT(SideTaskManager::GetLevelDataByMissionid("Main_01_05"),
              testing::ElementsAre(SideTaskManager::GetSideTaskEntityBychapter(2, 12),
                                   SideTaskManager::GetSideTaskEntityBychapter(10, 3)));
  EXPECT_TRUE(SideTaskManager::GetNowchapterHaveSideTask("Main_01_06"));
  EXPECT_FALSE(SideTaskManager::GetNowchapterHaveSideTask("Main_01_07"));
  EXPECT_EQ(SideTaskManager::Instance().GetLevelData("Missing"), nullptr);
}

TEST(SideTasks, StatesOutlastAChangeOfTheTableAndTheFirstOfAnIdWins) {
  GameTest game(WithSideTasks({{"A"}, {"B"}}));
  SideTaskManager::Instance().SetDataShowAni("B");
  SideTaskManager::Instance().SetDataShowAni("Missing");
  game.Restart(WithSideTasks({{"C"}, {"B"}}));
  // A keeps its state though its row is gone, B keeps its mark, and C, new in the table, is added
  // at the end.
  EXPECT_EQ(SideTaskStates(), "A B+ C");

  SideTaskManager::Instance().Load(SideTaskDatas{{{.taskid = "B", .showani = true}, {.taskid = "B"}}});
  EXPECT_EQ(SideTaskStates(), "B+ C");
}

}  // namespace
