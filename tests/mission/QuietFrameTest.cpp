#include <gtest/gtest.h>

#include "tests/support/AllocationCounter.h"
#include "tests/support/GameTest.h"

// People walk, the city is heard and the HUD is up; nobody begins anything new.
TEST(MissionFrame, AllocatesNothingWhileNothingHappens) {
  GameTest game;
  game.PlayMission("Main_01_05");
  game.Advance(3);

  const AllocationCounter allocations;
  game.Advance(10);
  EXPECT_EQ(allocations.Count(), 0);
}
