/*
 * Checks the bookkeeping of an agent run in AgentMgr without fighting: starts per day, the draw of
 * rooms, the order of regions, the strength of enemies, score, rewards and cards. InitAgentMission
 * builds a run of turns, each with a list of levels, and CurLevel gives the first that isn't
 * complete. Strength, score and statistics depend on where the run stands, so the tests first
 * bring it to a level and then feed it counts by hand.
 */
#include <gmock/gmock.h>

#include <cmath>
#include <numeric>
#include <set>

#include "game/core/GameMode.h"
#include "game/core/LoadingSceneManager.h"
#include "game/core/notifications/EnemyDrop.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/AgentEntity.h"
#include "game/data/rows/AgentNpcEntity.h"
#include "game/progression/ItemManager.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/modes/AgentMgr.h"
#include "game/ui/panels/MapPanel.h"
#include "tests/support/GameTest.h"

namespace {

using testing::ElementsAre;

class AgentRun : public testing::Test, public GameTest {
 protected:
  using Mode = AgentMgr::Mode;

  // Completes level after level until CurLevel has the wanted id. The ids count from 0, and
  // levelId must lie within the run, as CurLevel is null once nothing is left. The levels passed
  // over have no kills or damage of their own.
  void StartAt(Mode mode, int region, int levelId) {
    run.InitAgentMission(mode, region);
    while (run.CurLevel()->id < levelId) run.CurLevel()->complete = true;
  }

  AgentMgr& run = AgentMgr::Instance();
};

TEST_F(AgentRun, ADayHasThreeFreeRunsAndTwoMoreAndEndlessOnesDontCount) {
  run.InitAgentMission(Mode::LOOP, 1);
  std::vector<std::string> counts;
  for (int i = 0; i < 6; ++i) {
    run.InitAgentMission(Mode::NORMAL, 1);
    counts.push_back(Format("{0}+{1}", run.today.agentFreeCount, run.today.agentADCount));
  }
  // The free count fills up to 3 and the other to 2. The sixth start of the day moves neither.
  EXPECT_THAT(counts, ElementsAre("1+0", "2+0", "3+0", "3+1", "3+2", "3+2"));
  EXPECT_EQ(AgentMgr::PlayTimes(), 6);
}

TEST_F(AgentRun, AnEndlessRunGoesEveryWayOnceBeforeAnyAgain) {
  run.InitAgentMission(Mode::LOOP, 1);
  const std::vector<AgentTurn>& turns = run.CurAgentMission->turnList;
  ASSERT_EQ(turns.size(), 100);
  // The ways come in blocks of six, and 0, 6 and 90 each begin one. The block from 90 to 95 is the
  // last whole one among 100 turns.
  for (const size_t first : {0, 6, 90}) {
    std::set<std::string> ways;
    for (size_t i = 0; i < run.pathList.size(); ++i) {
      ways.insert(turns[first + i].levelList.front().agentEntity->point);
    }
    EXPECT_EQ(ways.size(), 6);
  }
  // Ids run on through the turns: two turns of five levels come before, so the fifth level of the
  // third turn is 2 * 5 + 4 = 14.
  EXPECT_EQ(turns[2].levelList.back().id, 14);
}

TEST_F(AgentRun, EachRunDrawsItsRoomsAndAChosenRoomIsKept) {
  std::set<std::string> drawn;
  for (int i = 0; i < 40; ++i) {
    run.InitAgentMission(Mode::NORMAL, 1);
    std::vector<std::string> points;
    for (const AgentLevel& level : run.CurAgentMission->turnList.front().levelList) {
      points.push_back(level.agentEntity->point);
      drawn.insert(level.agentEntity->id);
    }
    EXPECT_THAT(points, ElementsAre("fountain1", "fountain2", "fountain3", "fountain4", "fountain5"));
  }
  // The five points keep their order in each run, while the row that stands for a point changes.
  // Ten different rows in 40 runs are two for each point on average.
  EXPECT_GE(drawn.size(), 10);

  for (const char* const row : {"Agent_fountain_3", "Agent_fountain_3b", "Agent_avenue_2b"}) {
    // Repeated, because a single hit could also come from a lucky draw.
    for (int i = 0; i < 5; ++i) {
      ASSERT_TRUE(GameMode::Of(MissionType::Agent).Choose(row));
      EXPECT_EQ(run.CurLevel()->agentEntity->id, row);
    }
  }
}

TEST_F(AgentRun, RegionsOpenInTheirOrder) {
  // The passes add up from one step to the next. Passing region 2 first opens nothing, but once 1
  // is passed too, both count and 3 is open. After 4 there is no further region.
  for (const auto& [passed, open] : {std::pair{2, 1}, {1, 3}, {3, 4}, {4, 4}}) {
    AgentMgr::RegisterRegionPass(passed);
    EXPECT_EQ(run.GetMaxUnlockRegion(), open);
  }
}

TEST_F(AgentRun, EnemiesGrowWithTheLevelAndEachRegionCountsOn) {
  // Fixed here, so that the growth expected below doesn't hang on the ratios that the run has by
  // default.
  run.AGENT_NORMAL_NPC_HP_RATIO = 18;
  run.AGENT_NORMAL_NPC_ATK_RATIO = 44;
  run.AGENT_LOOP_NPC_HP_RATIO = 20;
  run.AGENT_LOOP_NPC_ATK_RATIO = 15;
  const AgentNpcEntity& row = *ConfigManager::Instance().GetAgentNpcEntity(NpcType::Bomb);
  const auto expectGrowth = [&](float health, float attack) {
    EXPECT_NEAR(run.GetNpcHp(NpcType::Bomb), std::pow(health, 3) * row.basicHp, 1);
    EXPECT_NEAR(run.GetNpcATK(NpcType::Bomb), std::pow(attack, 3) * row.basicDamage, 1);
  };
  StartAt(Mode::NORMAL, 2, 3);
  // The growth is (1 + n / ratio) cubed. The third level of region 2 counts as n = 13, as the
  // region before it counts for ten: 1 + 13 / 18 = 1.722 and 1 + 13 / 44 = 1.295.
  expectGrowth(1.722f, 1.295f);
  StartAt(Mode::LOOP, 1, 13);
  // An endless run takes the level itself as n, here 13 as well: 1 + 13 / 20 = 1.65 and 1 + 13 /
  // 15 = 1.867.
  expectGrowth(1.65f, 1.867f);
}

TEST_F(AgentRun, TenKillsOfALevelScoreAndALossKeepsThreeFifths) {
  StartAt(Mode::LOOP, 1, 10);
  run.CurLevel()->Count(AgentStatisticsType::Kill, 12);
  run.CurLevel()->Count(AgentStatisticsType::HeadKill, 3);
  run.CurLevel()->Count(AgentStatisticsType::Damage, 5000);
  EXPECT_EQ(run.GetScore(true), 540);
  // Three fifths of 540. The limit of ten kills holds for the score alone, so the statistics below
  // still show 12.
  EXPECT_EQ(run.GetScore(false), 324);
  EXPECT_EQ(run.GetStatistics(AgentStatisticsType::Kill), 12);
}

TEST_F(AgentRun, ThePoolSharesOutItsBudgetAndNeverTakes) {
  const int reward = MissionsManager::Instance().GetDynamicReward();
  std::set<bool> signs;
  for (const int region : {0, 4, 40}) {
    run.curRegion = region;
    run.RefreshPool();
    // For region 0 this is -80 / 4 = -20, whatever the reward. The base is then -60 / 8, cut to
    // -7, plus 10, which is 3. The pool must hold 8 * 3 = 24 in all, with nothing taken off for
    // the negative budget.
    const int budget = (reward * region / 10 - 80) / 4;
    const int base = 3 * budget / 8 + 10;
    signs.insert(budget < 0);
    EXPECT_THAT(run.RewardPool, testing::Each(testing::Ge(base)));
    EXPECT_EQ(std::reduce(run.RewardPool.begin(), run.RewardPool.end()), 8 * base + std::max(budget, 0));
  }
  EXPECT_EQ(signs.size(), 2) << "a negative budget is among them";
}

TEST_F(AgentRun, LootIsPaidAsItFallsAndOnlyListedAfterwards) {
  const auto purse = [] {
    const ItemManager& items = ItemManager::Instance();
    return std::vector{items.GetItem(ItemType::Diamond), items.GetItem(ItemType::Token), items.GetItem(ItemType::Coin)};
  };
  const std::vector<int> before = purse();
  run.InitAgentMission(Mode::NORMAL, 1);
  for (const char* code : {"Item_Coin_120", "Item_Diamond_5", "Item_Diamond_3"}) {
    EngineNotifications::RaiseEnemyDropAction(code, {});
  }
  run.GetBoxTreasureReward();
  run.CollectReward();
  // What foes dropped is summed by kind, 5 + 3 = 8 diamonds, and stands apart from the treasure
  // box's 12.
  EXPECT_EQ(run.rewardCode, "Item_Diamond_8,Item_Coin_120,Item_Diamond_12,Item_Token_300,Item_Coin_500");
  Restart();
  // The purse grows by 8 + 12 diamonds, 300 tokens and 120 + 500 coins, so CollectReward must not
  // pay a second time for what was paid as it fell. The restart shows that the sums were also
  // saved.
  EXPECT_THAT(purse(), ElementsAre(before[0] + 20, before[1] + 300, before[2] + 620));
}

TEST_F(AgentRun, CoverMultipliesAndADisposableCardLastsUntilTheNext) {
  using enum FightAdditionType;
  const auto take = [&](FightAdditionType type, float value, bool disposable) {
    const auto card = std::make_shared<FightAddition>(type, value);
    card->disposable = disposable;
    run.CollectCard(card);
    run.HandleCard2Bag();
  };
  take(自身伤害提升, 10, false);
  take(自身伤害提升, 45, true);
  // Cards of this type add up, 10 + 45. Taking the next card, even one of another type, ends the
  // disposable 45.
  EXPECT_EQ(run.GetFightBuffTotal(自身伤害提升), 55);
  take(敌人伤害降低, 20, false);
  take(敌人伤害降低, 20, false);
  EXPECT_EQ(run.GetFightBuffTotal(自身伤害提升), 10);
  // Two covers of 20 percent leave 0.8 * 0.8 = 0.64 of the damage, not 0.6.
  EXPECT_FLOAT_EQ(run.GetFightBuffTotal(敌人伤害降低), 0.64f);
}

TEST_F(AgentRun, ItsCardsCountInNoOtherModeAndEndInTheMenus) {
  constexpr FightAdditionType kCard = FightAdditionType::自身伤害提升;
  run.InitAgentMission(Mode::NORMAL, 1);
  run.fightAddTotalDic[kCard] = 20;
  for (const MissionType type : EnumValues<MissionType>()) {
    EXPECT_EQ(GameMode::Of(type).Buff(kCard), type == MissionType::Agent ? 20 : 0) << NameOf(type);
  }
  LoadingSceneManager::Instance().LoadUI(PanelName::MapPanel);
  EXPECT_EQ(CurrentMode().Buff(kCard), 0);
}

}  // namespace
