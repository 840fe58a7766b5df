#include "game/npc/actions/WayOut.h"

#include <gtest/gtest.h>

#include "engine/physics/BoxCollider.h"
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
  PutWall({2.5f, 1, 0}, {0.4f, 2, 3});
  const SceneObject& person = stage.Place().Object();
  stage.Frames(2);
  const std::vector<Vec3> way = WayToCover(person, {20, 0, 0});
  ASSERT_FALSE(way.empty());
  EXPECT_NEAR(way.back().x, 2, 0.5f);
  EXPECT_TRUE(WayToCover(person, {-20, 0, 0}).empty()) << "one would have to go round the wall";
}

TEST(WayOut, WhoHelpsStopsBesideTheFallenUnlessAWallIsInTheWay) {
  PeopleStage stage;
  const SceneObject& person = stage.Place().Object();
  stage.Frames(2);
  const std::vector<Vec3> way = WayToFallen(person, {0, 0, 6});
  ASSERT_FALSE(way.empty());
  EXPECT_NEAR(way.back().z, 5, 0.3f);
  PutWall({0, 1, 3}, {4, 2, 0.2f});
  stage.Frames(2);
  EXPECT_TRUE(WayToFallen(person, {0, 0, 6}).empty());
}

}  // namespace
