/*
 * Checks how the buffs of an agent run act on the player and where they stop counting. The fixture
 * sets the mission type to Agent, and the tests write totals straight into fightAddTotalDic of the
 * shared AgentMgr instead of collecting cards.
 */
#include "engine/scene/World.h"
#include "game/core/GameController.h"
#include "game/core/GameMode.h"
#include "game/core/LoadingSceneManager.h"
#include "game/modes/agent/AgentPlayerCtrl.h"
#include "game/progression/modes/AgentMgr.h"
#include "tests/support/GameTest.h"

namespace {

class AgentRun : public testing::Test, public GameTest {
 protected:
  AgentRun() { GameController::Instance().missionType = MissionType::Agent; }

  AgentMgr& run = AgentMgr::Instance();
};

TEST_F(AgentRun, ASurplusOfHealingBecomesShield) {
  run.fightAddTotalDic = {{FightAdditionType::生命回复效果提升, 100}, {FightAdditionType::血量护盾转化, 1}};
  AgentPlayerCtrl& player = Objects().Create("Agent").Add<AgentPlayerCtrl>();
  player.maxShield = 50;
  player.curHp = 70;
  // Healing of 25, raised by 100 percent, is 50. From 70 that goes 20 past the 100 he ends with,
  // and at a factor of 1 it becomes 20 shield, within the cap of 50.
  player.AddHp(25);
  EXPECT_EQ(run.playerCurHp, 100);
  EXPECT_EQ(run.PlayerCurShield(), 20);
}

TEST_F(AgentRun, ItsCardsCountInNoOtherModeAndEndInTheMenus) {
  constexpr FightAdditionType kCard = FightAdditionType::自身伤害提升;
  run.fightAddTotalDic[kCard] = 20;
  for (const MissionType type : EnumValues<MissionType>()) {
    EXPECT_EQ(GameMode::Of(type).Buff(kCard), type == MissionType::Agent ? 20 : 0) << NameOf(type);
  }
  LoadingSceneManager::Instance().LoadUI(PanelName::MapPanel);
  EXPECT_EQ(CurrentMode().Buff(kCard), 0);
}

}  // namespace
