/*
 * Pins the generator to a known sequence for a fixed seed, then checks the spread and the bounds
 * of its integer and float ranges.
 */
#include "engine/base/Random.h"

#include <gmock/gmock.h>

#include <climits>
#include <map>

namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::Ge;
using testing::Gt;
using testing::Le;
using testing::Lt;
using testing::Pair;

TEST(RandomTest, ASeedGivesThePublishedSequence) {
  RandomGenerator random(1234567);
  EXPECT_EQ(random.Bits(), 6457827717110365317u);
  EXPECT_EQ(random.Bits(), 3203168211198807973u);
}

TEST(RandomTest, IntegersAreEvenAndLeaveOutTheUpperBound) {
  RandomGenerator random;
  std::map<int, int> counts;
  for (int i = 0; i < 30'000; ++i) ++counts[random.Range(-1, 2)];
  // Each value is due 10,000 times with a standard deviation of about 82, so a margin of 300
  // seldom fails by chance.
  const auto aThird = AllOf(Gt(9700), Lt(10'300));
  EXPECT_THAT(counts, ElementsAre(Pair(-1, aThird), Pair(0, aThird), Pair(1, aThird)));

  EXPECT_EQ(random.Range(5, 5), 5);
  // An empty or reversed range gives its first bound.
  EXPECT_EQ(random.Range(5, 2), 5);
  // The width of this range does not fit into an int.
  EXPECT_LT(random.Range(INT_MIN, INT_MAX), INT_MAX);
}

TEST(RandomTest, FloatsFillTheirRange) {
  RandomGenerator random;
  std::vector<float> values(10'000);
  for (float& value : values) value = random.Range(-2.0f, 6.0f);
  std::ranges::sort(values);
  EXPECT_THAT(values.front(), AllOf(Ge(-2), Lt(-1.99f)));
  EXPECT_NEAR(values[values.size() / 2], 2, 0.15f);
  EXPECT_THAT(values.back(), AllOf(Gt(5.99f), Le(6)));
}

}  // namespace
