/*
 * Builds one water mesh of two separate fans and checks that it parts into two pools, whose cover
 * follows their outline and not a bounding box.
 */
#include "engine/render/Pool.h"

#include <gtest/gtest.h>

#include <cmath>

#include "engine/render/Mesh.h"

namespace {

// A fan round its middle, at height 0.5.
void AddBasin(Mesh& water, Vec3 middle, float radius, int corners) {
  const auto rim = [&](int corner) {
    const float turn = 2 * kPi * (static_cast<float>(corner) + 0.5f) / static_cast<float>(corners);
    return middle + Vec3{std::sin(turn), 0, std::cos(turn)} * radius;
  };
  for (int i = 0; i < corners; ++i) {
    // Three new vertices go in for each triangle, so a fan of 24 corners makes 72 and its
    // triangles share none by index.
    for (const Vec3 place : {middle, rim(i), rim(i + 1)}) {
      water.indices.push_back(static_cast<std::uint32_t>(water.positions.size()));
      water.positions.push_back(place);
    }
  }
}

}  // namespace

// Whoever stands on the pavement at a round basin's corner isn't in it.
TEST(PoolTest, CoversOnlyWhereWaterIs) {
  Mesh water;
  AddBasin(water, {0, 0.5f, 0}, 4, 24);
  AddBasin(water, {20, 0.5f, 0}, 4, 4);
  const std::vector<Pool> pools = PoolsOf(water);
  ASSERT_EQ(pools.size(), 2u);
  const auto isCovered = [&](Vec3 place) { return pools[0].Covers(place) || pools[1].Covers(place); };
  EXPECT_TRUE(isCovered({0, 0, 0}));
  EXPECT_TRUE(isCovered({2.7f, 3, 2.7f}));
  // This is 4.67 from the middle and so beyond the rim, yet within the basin's bounding square,
  // which reaches about 3.97 each way.
  EXPECT_FALSE(isCovered({3.3f, 0.5f, 3.3f}));
  EXPECT_TRUE(isCovered({22.7f, 0, 2.7f}));
  EXPECT_FALSE(isCovered({10, 0.5f, 0}));
}
