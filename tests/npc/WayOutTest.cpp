/*
 * Tries three searches for a way on foot, starting at the origin with at most one wall on the
 * stage. An empty path means that no fitting place was found; otherwise the last point of the path
 * is what gets judged. Frames run after a wall is put up and before the next search.
 */
#include "game/npc/actions/WayOut.h"

#include <gtest/gtest.h>

#include "engine/physics/BoxCollider.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/World.h"
#include "game/core/Layers.h"
#include "tests/support/PeopleStage.h"

namespace {

void PutWall(Vec3 position, Vec3 size) {
  SceneObject& wall = Objects().Create("Wall");
  wall.layer = Layer_Scene;
  wall.SetPosition(position);
  wall.Add<BoxCollider>().size = size;
}

TEST(WayOut, WhoTakesCoverStopsWhereSomethingStandsBetweenHimAndTheDanger) {
  PeopleStage stage;
  // The near face is at x = 2.5 - 0.2 = 2.3, so a stop around x = 2 is just short of it.
  PutWall({2.5f, 1, 0}, {0.4f, 2, 3});
  stage.Frames(2);
  const std::vector<Vec3> way = WayToCover({}, {20, 0, 0});
  ASSERT_FALSE(way.empty());
  EXPECT_NEAR(way.back().x, 2, 0.5f);
  EXPECT_TRUE(WayToCover({}, {-20, 0, 0}).empty()) << "one would have to go round the wall";
}

TEST(WayOut, WhoFleesRunsRoundTheNearestCornerThatHidesHimFromThePlayer) {
  PeopleStage stage;
  const Vec3 eye{40, 10, 12};
  stage.Frames(2);
  EXPECT_TRUE(WayOutOfSight({}, {0, 0, -5}, eye).empty());
  // Reaches from z = 7 to 17, so an end below 12 lies towards the corner nearer to the start.
  PutWall({3, 2, 12}, {0.4f, 4, 10});
  stage.Frames(2);
  const std::vector<Vec3> way = WayOutOfSight({}, {0, 0, -5}, eye);
  ASSERT_FALSE(way.empty());
  EXPECT_TRUE(Physics().Between(eye, way.back() + Vec3::Up * 1.6f, LayerMask::Of({Layer_Scene})));
  EXPECT_LT(way.back().z, 12);
}

TEST(WayOut, WhoHelpsStopsBesideTheFallenUnlessAWallIsInTheWay) {
  PeopleStage stage;
  stage.Frames(2);
  const std::vector<Vec3> way = WayToFallen({}, {0, 0, 6});
  ASSERT_FALSE(way.empty());
  EXPECT_NEAR(way.back().z, 5, 0.3f);
  PutWall({0, 1, 3}, {4, 2, 0.2f});
  stage.Frames(2);
  EXPECT_TRUE(WayToFallen({}, {0, 0, 6}).empty());
}

}  // namespace
