/*
 * Checks where Bend::Shown puts points, after Follow has told it where the viewer is, where the
 * first place begins and which ways the places ahead take.
 */
#include "engine/render/Bend.h"

#include <gtest/gtest.h>

namespace {

TEST(Bend, AStraightAndLevelRoadChangesNothing) {
  Bend bend;
  bend.Follow({2, 3, 1020}, 1000, {});
  for (const Vec3 point : {Vec3{-5, 0, 1010}, Vec3{5, 1, 1130}, Vec3{0, 9, 1600}}) {
    EXPECT_LT(Distance(bend.Shown(point), point), 0.001f);
  }
}

// Whoever drives on must not see the road ahead jump as he passes the next place.
TEST(Bend, TheRoadAheadStaysWhereItIsFromOnePlaceToTheNext) {
  const auto waysFrom = [](int first) {
    Bend::Ways ways;
    for (int i = 0; i < Bend::kPlaces; ++i) {
      const float place = static_cast<float>(first + i);
      ways[i] = {.heading = std::sin(place) * 0.5f, .slope = std::cos(place) * 0.3f, .lean = std::sin(place) * 0.1f};
    }
    return ways;
  };
  const Vec3 thing{8, 2, 180};
  Bend bend;
  // Both calls describe one road. The way of place 1 comes second in the list that starts at 0 and
  // first in the list that starts at 1, and the viewer moves just 0.002 between them.
  bend.Follow({3, 3, Bend::kStep - 0.001f}, 0, waysFrom(0));
  const Vec3 before = bend.Shown(thing);
  bend.Follow({3, 3, Bend::kStep + 0.001f}, Bend::kStep, waysFrom(1));
  const Vec3 after = bend.Shown(thing);
  EXPECT_LT(Distance(before, after), 0.05f);
}

TEST(Bend, AClimbToTheRightIsSeenThereAndItsBoundsHoldIt) {
  Bend::Ways ways;
  for (int i = 0; i < Bend::kPlaces; ++i) ways[i] = {.heading = static_cast<float>(i) * 0.2f, .slope = 0.2f};
  Bend bend;
  bend.Follow({0, 3, 0}, 0, ways);
  const Vec3 shown = bend.Shown({0, 0, 150});
  EXPECT_GT(shown.x, 30);
  // A slope of 0.2 over the 150 ahead climbs 0.2 * 150 = 30.
  EXPECT_NEAR(shown.y, 30, 0.01f);
  EXPECT_TRUE(bend.Around({{-10, -1, 140}, {10, 5, 160}}).Contains(shown));
}

}  // namespace
