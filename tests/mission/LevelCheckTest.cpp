/*
 * Feeds small faulty levels to CheckLevel and compares the complaints it logs, which begin with
 * the file and line of the mistake. LevelStage::Write stores the level, CheckLevel reads it by
 * name, and the errors are then taken from the GameTest of that round. Sound levels are checked as
 * well, since a checker that complains too much is as useless as one that misses mistakes. The
 * last test loads and plays the example level through to its failure.
 */
#include "game/mission/LevelCheck.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/mission/MissionJudgeController.h"
#include "tests/support/LevelStage.h"

namespace {

using testing::HasSubstr;

const std::string kRuleToKillA = R"(<PassElement Targets="**/A"/>)";
const std::string kRuleThatAArrives = R"(<PassElement type="arrival" Targets="**/A"/>)";
// Lets A throw the arrival event, so that a rule waiting for it can hold and the case shows the
// mistake it is meant for.
constexpr char kArrives[] = R"(<Anim><AnimAction animElement="101:1" completeEvents="arrival"/></Anim>)";

TEST(LevelCheck, NamesEachMistakeWithItsLine) {
  const struct {
    std::string rules;
    const char* components;  // of A, in line 5
    const char* complaint;
  } cases[] = {
      {"", "", "2: without a <PassElement>"},
      {R"(<PassElement Targets="Npc-Container"/>)", "", "2: Npc-Container is neither"},
      {kRuleToKillA + R"(<FailElement type="outOfTime"/>)", "", "2: a missionTime"},
      {kRuleToKillA + R"(<FailElement type="escape" Targets="**/A"/>)", "", "2: A never arrives"},
      {kRuleToKillA + R"(<FailElement type="noAccident" Targets="**/A" reason="gone"/>)", "",
       "2: there is no text 'gone'"},
      {kRuleToKillA, R"(<object name="B" template="Npc/Bystander"/>)",
       "2: B can be shot, and the mission still be won"},
      {kRuleThatAArrives, kArrives, "2: without A the mission can't be won"},
      {kRuleThatAArrives + R"(<FailElement type="death" Targets="**/A"/><FailElement type="bystanderDeath"/>)",
       kArrives, "2: bystanderDeath never holds"},
      {kRuleToKillA, R"(<NpcController npcEntityId="7"/>)", "5: the table Npc has no row '7'"},
      {kRuleToKillA, R"(<object name="A" template="Npc/Person"/>)", "5: there are two people named 'A'"},
      {kRuleToKillA, R"(<object name="Bin" template="art/props/props/bin.glb"/>)", "5: the player won't see Bin"},
      {kRuleToKillA, R"(<Anim><AnimAction animElement="101:2 699"/></Anim>)", "5: people have no animation '699'"},
      {kRuleToKillA, R"(<Anim><AnimAction animElement="101:x"/></Anim>)", "5: AnimAction.animElement"},
      {kRuleToKillA, R"(<object name="B"><SceneDropPropController propEntityId="7"/></object>)",
       "5: the table SceneProp has no row '7'"},
      {kRuleToKillA, R"(<object name="B"><SceneDropPropController propEntityId="102" modelIndex="1"/></object>)",
       "5: the air conditioner has no model number 1"},
      {kRuleToKillA, R"(<Climb><ClimbAction points="0 3 0" prop="."/></Climb>)", "5: A is no trap"},
      {kRuleToKillA, R"(<Move><MoveAction/></Move>)", "5: <MoveAction> needs points"},
      {kRuleToKillA, R"(<Move><MoveAction points="1 2, 3 4"/></Move>)", "5: MoveAction.points"},
      {kRuleToKillA, R"(<Bomb><BombAction triggerEvents="deth"/></Bomb>)", "5: BombAction.triggerEvents"},
      {kRuleToKillA, R"(<Bomb><BombAction triggerEvents="death@Z"/></Bomb>)", "5: the level has nothing named 'Z'"},
      {kRuleToKillA, R"(<Bomb><BombAction triggerEvents="panic"/></Bomb>)", "5: A never panics"},
      {kRuleToKillA, R"(<Bomb><BombAction triggerEvents="signal:go" completeEvents="signal:og"/></Bomb>)",
       "5: this waits"},
      {kRuleToKillA, R"(<object name="Door"><Spawn><SpawnAction allNpcList=".."/></Spawn></object>)",
       "5: A is copied in waves"},
  };
  for (const auto& [rules, components, complaint] : cases) {
    // A new game for each case keeps the errors of one from reaching the next.
    GameTest game;
    LevelStage::Write(rules, LevelStage::Person("A", "0 0 0", components));
    CheckLevel(LevelStage::kLevelName);
    // ElementsAre with one matcher asks for exactly one error. A case must therefore be right in
    // everything but its one mistake, as where the death rule for A is added so that
    // bystanderDeath alone is left to complain of.
    EXPECT_THAT(game.TakeErrors(), testing::ElementsAre(testing::HasSubstr(Format("Trial.xml:{0}", complaint))));
  }
}

TEST(LevelCheck, KnowsWhatAPersonsTemplateThrowsAndInWhoseName) {
  // The signal is awaited once from B, whose Runner template throws it, and once from A, whose
  // template doesn't. The same wait is thus sound in the first round and a mistake in the second.
  for (const std::string sender : {"B", "A"}) {
    GameTest game;
    const std::string waits =
        Format(R"(<Anim><AnimAction triggerEvents="signal:thinks@{0}" animElement="101"/></Anim>)", sender);
    // B can be shot, so without this rule the level would draw a complaint of its own and spoil
    // the count.
    LevelStage::Write(kRuleToKillA + R"(<FailElement type="bystanderDeath"/>)",
                      LevelStage::Person("A", "0 0 0", waits) + R"(<object name="B" template="Npc/Runner"/>)");
    CheckLevel(LevelStage::kLevelName);
    EXPECT_EQ(game.TakeErrors().size(), sender == "B" ? 0U : 1U) << sender;
  }
}

TEST(LevelCheck, RefusesATaskOfTheCamerasThatCouldNeverEnd) {
  const struct {
    const char* rule;
    const char* role;
    const char* camera;
    const char* complaint;
  } cases[] = {
      {"", "1", "0 3 -9", "without a <MonitorPassElement>"},
      {R"(<MonitorPassElement Targets="**/A"/>)", "", "0 3 -9", "no camera can lock A"},
      {R"(<MonitorPassElement Targets="**/A"/>)", "7", "0 3 -9", "the table Role has no row '7'"},
      {R"(<MonitorPassElement Targets="**/A"/>)", "1", "0 3 -25", "A is too small"},
      {R"(<MonitorPassElement type="hack" Targets="**/A"/>)", "1", "0 3 -9", "A is no prop"},
  };
  // The cases differ in the rule, A's role for the cameras, and the camera's place. Moving the
  // camera from z -9 to z -25, with the rest unchanged, is enough to make A too small.
  for (const auto& [rule, role, camera, complaint] : cases) {
    GameTest game;
    LevelStage::Write(
        kRuleToKillA + rule,
        LevelStage::Person("A", "0 0 0", Format(R"(<NpcController><monitorInfo id="{0}"/></NpcController>)", role)) +
            Format(R"(<object name="Eye" template="Prefabs/Monitor" position="{0}"/>)", camera),
        R"(monitorList="**/Eye")");
    CheckLevel(LevelStage::kLevelName);
    EXPECT_THAT(game.TakeErrors(), testing::ElementsAre(HasSubstr(Format("Trial.xml:2: {0}", complaint))));
  }
}

TEST(LevelCheck, ATargetMustStayWithinReachOfTheScopeThatThePlayerIsSureToHave) {
  const struct {
    const char* level;
    int reach;
  } cases[] = {{"Main_01_03", 257}, {"Main_01_04", 85},  {"Main_01_06", 114}, {"Main_01_10", 114},
               {"Main_01_31", 147}, {"Main_02_11", 206}, {"Main_02_23", 257}, {"Special_01_01", 85}};
  for (const auto& [level, reach] : cases) {
    const auto complaints = [&](int start, int stop) {
      GameTest game;
      // Distances are counted from z -60, so away(85) gives "0 10 25". Start and waypoint thus lie
      // straight ahead at the same height, and one metre more or less decides.
      const auto away = [](int metres) { return Format("0 10 {0}", metres - 60); };
      // The walk leads to 500 m, beyond the reach of each level listed, while the waypoint at stop
      // is where he pauses for an animation.
      const std::string walk =
          Format(R"(<Move><MoveAction points="{0}"><Waypoint position="{1}" animElement="110:2"/></MoveAction></Move>)",
                 away(500), away(stop));
      LevelStage::Write(kRuleToKillA, LevelStage::Person("A", away(start), walk), "", level);
      CheckLevel(level);
      // exchange hands over the errors and leaves the log of this game empty.
      return Join(std::exchange(game.log.errors, {}), "\n");
    };
    // Start and pause lie exactly at the limit, which is still allowed, and walking on to 500 m
    // draws no complaint.
    EXPECT_EQ(complaints(reach, reach), "") << "he may walk anywhere";
    // One metre too far at the start and one metre too far at the pause are told apart by their
    // complaints. For a reach of 85 that means 86 m.
    EXPECT_THAT(complaints(reach + 1, 10), HasSubstr(Format("{0}.xml:2: A is too small", level)));
    EXPECT_THAT(complaints(10, reach + 1), HasSubstr(Format("reaches {0} m", reach))) << level;
  }
}

TEST(LevelCheck, TheExamplePlaysToItsEnd) {
  LevelStage stage;
  // LevelStage has a Load of its own that takes a mission, so the district's scene has to be
  // loaded through the base class by name.
  stage.GameTest::Load("CJ_01_Sunny");
  stage.Load("Main_01_02", "Example");
  stage.Begin();
  // A copy, taken before time passes, because the position is compared again after the walk.
  const Vec3 strollerStart = stage.Npc("Stroller").Object().Position();
  ASSERT_TRUE(stage.AdvanceUntil([&] { return stage.Npc("Florist").curAnimId == "605"; }, 20));
  // The example is left to itself: nobody shoots, so the target reaches the end of its way and the
  // mission must fail for that reason and no other.
  ASSERT_TRUE(stage.AdvanceUntil([&] { return stage.State() == MissionState::Fail; }, 30));
  EXPECT_EQ(stage.mission->JudgeCtrl->CurFailType, MissionFailType::目标抵达终点);
  EXPECT_GT(Distance(stage.Npc("Stroller").Object().Position(), strollerStart), 10);
}

}  // namespace
