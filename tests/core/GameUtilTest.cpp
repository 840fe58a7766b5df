/*
 * Checks the small helpers for reading text, formatting sizes, drawing at random and sampling
 * splines. The readers never fail loudly: what they cannot read becomes zero or the earliest date.
 * Random results are compared with their expected shares under a fixed seed, which a local object
 * sets up for the length of the test.
 */
#include "game/core/GameUtil.h"

#include <gmock/gmock.h>

#include <map>

#include "engine/base/Random.h"

using namespace GameUtil;
using testing::ElementsAre;
using testing::UnorderedElementsAre;

TEST(GameUtil, ReadsNumbersOrGivesZero) {
  // Reading is all or nothing, so "12x" gives 0 and not 12. Fractions, thousands separators,
  // exponents and overflow are refused for int but accepted for float.
  const struct {
    const char* text;
    int whole;
    float real;
  } cases[] = {
      {"12", 12, 12},
      {" -7 ", -7, -7},
      {"+3", 3, 3},
      {"12.5", 0, 12.5f},
      {"1,000", 0, 1000},
      {"1e3", 0, 1000},
      {"99999999999", 0, 99999999999.f},
      {"", 0, 0},
      {"12x", 0, 0},
      {"nan", 0, 0},
  };
  for (const auto& [text, whole, real] : cases) {
    EXPECT_EQ(GameUtil::ToInt(text), whole) << text;
    EXPECT_EQ(ToFloat(text), real) << text;
  }
}

TEST(GameUtil, ReadsVectorsListsAndDates) {
  EXPECT_EQ(ToVector3("(1,2,3)"), (Vec3{1, 2, 3}));
  // One unreadable part becomes 0 by itself, while a wrong number of parts gives the zero vector.
  EXPECT_EQ(ToVector3("1,x,3"), (Vec3{1, 0, 3}));
  EXPECT_EQ(ToVector3("1,2"), Vec3::Zero);
  EXPECT_EQ(ToVector2("1, 2.5"), (Vec2{1, 2.5f}));
  // Brackets are accepted around three parts but not around two.
  EXPECT_EQ(ToVector2("(1,2)"), Vec2());
  EXPECT_THAT(ToListString("a,,b"), ElementsAre("a", "", "b"));
  EXPECT_EQ(ToDateTime("2025-03-01"), DateTime(2025, 3, 1));
  EXPECT_EQ(ToDateTime("soon"), DateTime::MinValue());
}

TEST(GameUtil, CutsThePlatformsNickname) {
  // The country stands between the first star and the next. 53 is accepted, while 54, negative
  // numbers and letters fall back to "0".
  const std::pair<const char*, const char*> countries[] = {{"Tom*12", "12"}, {"Tom*53*x", "53"}, {"Tom*54", "0"},
                                                           {"Tom*-1", "0"},  {"Tom*x", "0"},     {"Tom", "0"}};
  for (const auto& [text, country] : countries) {
    EXPECT_EQ(ToNickName(text), "Tom");
    EXPECT_EQ(ToCountryID(text), country) << text;
  }
}

TEST(GameUtil, TheTotalChoosesTheUnitOfADownload) {
  // The unit changes at half of the next one: 511 stays in bytes, 512 becomes 0.50 KB. The amount
  // done uses the same unit, so 1023 bytes of 524288 read 0.00 MB.
  const std::tuple<std::int64_t, std::int64_t, const char*> cases[] = {
      {100, 511, "100B / 511 B"},
      {0, 512, "0.00 KB / 0.50 KB"},
      {1536, 524287, "1.50 KB / 512.00 KB"},
      {1023, 524288, "0.00 MB / 0.50 MB"},
      {1048576, 536870911, "1.00 MB / 512.00 MB"},
      {3LL << 30, 4LL << 30, "3.00 GB / 4.00 GB"},
      {-1, 10, ""},
  };
  for (const auto& [done, total, text] : cases) EXPECT_EQ(FormatBytes(done, total), text);
}

TEST(GameUtil, OddsFollowTheWeights) {
  const RandomSource source(1);
  constexpr int kDraws = 8000;
  // Weights 1, 0 and 3 give a quarter, nothing and three quarters. Weights that are all zero, or
  // no weights, choose index 0.
  const std::pair<std::vector<int>, std::vector<double>> cases[] = {
      {{1, 0, 3}, {0.25, 0, 0.75}}, {{0, 5}, {0, 1}}, {{0, 0}, {1, 0}}, {{}, {1}}};
  for (const auto& [weights, shares] : cases) {
    std::vector<double> drawn(shares.size());
    for (int draw = 0; draw < kDraws; ++draw) drawn.at(Odds(weights)) += 1;
    // An entry without weight may not be drawn even once, hence its tolerance of 0.
    for (size_t i = 0; i < shares.size(); ++i) EXPECT_NEAR(drawn[i] / kDraws, shares[i], shares[i] > 0 ? 0.02 : 0);
  }
}

TEST(GameUtil, EveryOrderOfAShuffleIsAsLikely) {
  const RandomSource source(1);
  std::map<std::vector<int>, int> orders;
  for (int round = 0; round < 30000; ++round) ++orders[Shuffle<int>({1, 2, 3})];
  EXPECT_EQ(orders.size(), 6u);
  // 30000 rounds over 6 orders make 5000 each, with a standard deviation of about 65.
  for (const auto& [order, times] : orders) EXPECT_NEAR(times, 5000, 250);
}

TEST(GameUtil, DistinctDrawsEndWhenTheRangeIsUsedUp) {
  const RandomSource source(1);
  // Asks for nine numbers where there are three, since 7 is left out. Waiting for a fourth
  // distinct one would never end.
  EXPECT_THAT(GetRandom(9, 4, 7), UnorderedElementsAre(4, 5, 6));
}

TEST(GameUtil, AUniformSplineIsEvenlySpacedAndPassesItsPoints) {
  const Vec3 points[] = {{0, 0, 0}, {10, 0, 0}, {10, 0, 10}, {20, 5, 10}};
  const std::vector<Vec3> samples = GenerateSplinePoints(points, 0.1f, true);
  EXPECT_EQ(samples.front(), points[0]);
  EXPECT_EQ(samples.back(), points[3]);
  // The gap before the end point is not checked, as the length need not be a multiple of the step.
  for (size_t i = 2; i < samples.size(); ++i) EXPECT_NEAR(Distance(samples[i - 2], samples[i - 1]), 0.1, 0.01);
  EXPECT_TRUE(std::ranges::any_of(samples, [&](Vec3 sample) { return Distance(sample, points[2]) < 0.1f; }));
}

TEST(GameUtil, ASplineGoesOnWhereItStandsStill) {
  // The doubled point makes a stretch without length. A NaN from dividing by it would also fail
  // the comparison below.
  const Vec3 points[] = {{0, 0, 0}, {0, 0, 0}, {5, 0, 0}, {10, 0, 0}};
  const std::vector<Vec3> samples = GenerateSplinePoints(points, 0.1f, true);
  for (size_t i = 1; i < samples.size(); ++i) EXPECT_LT(Distance(samples[i - 1], samples[i]), 0.5f);
}
