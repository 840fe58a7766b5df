/*
 * Checks a state machine on its own, then a boss who casts and moves between points in a played
 * level. The fixture builds that level from markup with points at x 1, 2 and 3, so his x
 * coordinate alone tells where he is and his animation id tells which phase he is in. The tests
 * advance simulated time and sample both.
 */
#include <gmock/gmock.h>

#include <set>

#include "game/npc/machine/BossTeleport.h"
#include "tests/support/LevelStage.h"

namespace {

TEST(NpcStateMachine, EntersAStateOnceTicksOnlyItAndRefusesThoseThatItLacks) {
  struct Thinker final : NpcStateHooks {
    std::string story;
    void OnSeek() override { story += "seek "; }
    void DoSeek(float dt) override { story += Format("{0} ", dt); }
    void OnDie() override { story += "die"; }
  } thinker;
  GameTest game;
  NpcFSMMgr machine(thinker);

  // No state has been entered yet, so this tick adds nothing to the story.
  machine.OnUpdate(1);
  machine.ChangeState(StateID::Seek);
  machine.ChangeState(StateID::Seek);
  // Walk is refused with one logged error and Seek stays current, so the next tick still reaches
  // DoSeek and adds "2 ".
  machine.ChangeState(StateID::Walk);
  machine.OnUpdate(2);
  machine.ChangeState(StateID::Die);
  machine.OnUpdate(3);
  EXPECT_EQ(thinker.story, "seek 2 die");
  EXPECT_THAT(game.TakeErrors(), testing::ElementsAre(testing::HasSubstr("Walk")));
}

class TeleportingBoss : public testing::Test, public LevelStage {
 protected:
  void PlayWith(std::string_view points) {
    Play(
        R"(<PassElement Targets="**/Boss **/Other"/>)",
        Format(
            R"(<object name="A" position="1 0 0"/><object name="B" position="2 0 0"/><object name="C" position="3 0 0"/>
                   <object name="Boss"><BossTeleport startPoint="../A" allPointList="{0}"/></object>)",
            points) +
            Person("Other", "9 0 0"));
  }
  float Place() const { return Npc("Boss").Object().Position().x; }
  bool Plays(std::string_view animId) const { return Npc("Boss").curAnimId == animId; }
};

TEST_F(TeleportingBoss, LeavesHisPointAfterEachSpellUntilHeIsDead) {
  PlayWith("../A ../B ../C");
  EXPECT_EQ(Place(), 1);
  ASSERT_TRUE(AdvanceUntil([&] { return Plays("116"); }));
  // Shifts the sampling away from the moment of change, since the rounds below look every 3
  // seconds.
  Advance(1.5);

  std::set<float> visited;
  for (int round = 0; round < 12; ++round) {
    const float before = Place();
    Advance(3);
    EXPECT_TRUE(Plays("103"));
    EXPECT_NE(Place(), before);
    visited.insert(Place());
    Advance(3);
    EXPECT_TRUE(Plays("116"));
  }
  EXPECT_THAT(visited, testing::ElementsAre(1, 2, 3));

  const float grave = Place();
  Strike("Boss", HitType::Bomb);
  // In each round above he had moved after 3 seconds, so a live boss would have left this point by
  // now.
  Advance(3);
  EXPECT_EQ(Place(), grave);
}

TEST_F(TeleportingBoss, WithNowhereToGoHeStaysAndGoesOnCasting) {
  PlayWith("../A");
  for (const char* const animId : {"116", "103", "116"}) ASSERT_TRUE(AdvanceUntil([&] { return Plays(animId); }));
  EXPECT_EQ(Place(), 1);
}

}  // namespace
