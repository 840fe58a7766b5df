/*
 * Pins down what the engine's value helpers give for awkward input: text formatting, parsing,
 * UTF-8, conversion to int, rotations and curves. Each test stands alone and shares no state with
 * the others. Input that can't be used has a defined result here, such as zero, the untouched
 * placeholder or a replacement character.
 */
#include <gmock/gmock.h>

#include "engine/base/Curve.h"
#include "engine/base/Math.h"
#include "engine/base/Text.h"

using testing::ElementsAre;

namespace {

// D2 pads numbers only, so the text "7" stays as it is, and a sign isn't counted as a digit: -5
// under D3 is -005. A placeholder without an argument or a closing brace stays in the text.
TEST(Formatting, FillsPlacesAndSurvivesBadOnes) {
  const std::pair<std::string, const char*> cases[] = {
      {Format("{1}_{0:D2}", 7, "Main"), "Main_07"},
      {Format("{0} {1} {2} {3}", 152.0f, 0.2f, 1e7f, -0.0f), "152 0.2 10000000 0"},
      {Format("{0:0.00} {1:f1} {2:00} {3:0.##}", 2, 0.15f, 7.6f, 1.5f), "2.00 0.2 08 1.5"},
      {Format("{0:f1} {1:f1} {2:D3}", 9.96f, -0.04f, -5), "10.0 0.0 -005"},
      {Format("{0} {1:D2}", true, "7"), "True 7"},
      {Format("{{0}} {2} {x} {0:what} {0", 1), "{0} {2} {x} 1 {0"},
  };
  for (const auto& [made, expected] : cases) EXPECT_EQ(made, expected);
}

TEST(Parsing, TakesWholeNumbersOnlyAndGivesZeroOtherwise) {
  for (const char* bad : {"", "12x", "1 2", "1,5", "nan", "inf", "+-1", "1e99"}) {
    EXPECT_EQ(ParseInt(bad), 0) << bad;
    EXPECT_EQ(ParseFloat(bad), 0) << bad;
  }
  EXPECT_EQ(ParseInt(" +12 "), 12);
  EXPECT_EQ(ParseInt("2147483648"), 0);
  EXPECT_EQ(ParseInt("2.5"), 0);
  EXPECT_EQ(ParseFloat("-.5"), -0.5f);
  EXPECT_THAT(Split("a,,b,", ','), ElementsAre("a", "", "b", ""));
  EXPECT_THAT(Split("", ','), ElementsAre(""));
}

TEST(Characters, AreCountedWholeAndBadBytesReplaced) {
  EXPECT_EQ(FirstCharacters("aé体😀z", 4), "aé体😀");
  EXPECT_EQ(ToValidUtf8("é体😀"), "é体😀");
  // Each byte of a sequence that breaks off is replaced by itself: two bytes of a three-byte
  // character give two marks.
  EXPECT_EQ(ToValidUtf8("a\xE4\xBD"), "a\uFFFD\uFFFD");
  EXPECT_EQ(CountCharacters("\xC0\xAF\xED\xA0\x80"), 5) << "overlong forms and surrogates are no characters";
}

TEST(Numbers, BecomeIntsSafely) {
  EXPECT_EQ(RoundToInt(169.5f), 170);
  EXPECT_EQ(RoundToInt(172.5f), 172);
  EXPECT_EQ(ToInt(-2.9f), -2);
  EXPECT_EQ(ToInt(std::nanf("")), 0);
  EXPECT_EQ(ToInt(kInfinity), std::numeric_limits<int>::max());
}

// At a pitch of 90, yaw and roll turn about one axis, so only their difference can be read back:
// 50 - 20 = 30, with roll 0.
TEST(Turns, ReadBackAsTheirAngles) {
  const std::pair<Vec3, Vec3> cases[] = {
      {{10, 20, 30}, {10, 20, 30}}, {{-10, -90, 0}, {350, 270, 0}}, {{0, 180, 0}, {0, 180, 0}},
      {{90, 50, 20}, {90, 30, 0}},  {{120, 0, 0}, {60, 180, 180}},  {{0, 360, 0}, {0, 0, 0}},
  };
  for (const auto& [set, read] : cases) {
    EXPECT_LT(Distance(Quat::Euler(set).EulerAngles(), read), 0.01f) << ToText(set);
  }
}

TEST(Turns, AreSoundForDegenerateDirections) {
  EXPECT_EQ(Quat::LookRotation({}), Quat());
  for (const Vec3 to : {Vec3::Up, -Vec3::Up, -Vec3::Forward, Normalize(Vec3{1, -2, 3})}) {
    EXPECT_EQ(Quat::LookRotation(to) * Vec3::Forward, to);
    EXPECT_EQ(Quat::FromTo(Vec3::Forward, to) * Vec3::Forward, to);
  }
}

TEST(Curves, PassThroughTheirKeysWithoutOvershooting) {
  const Curve curve{{0, 0}, {0.1f, 0.95f}, {1, 1}, {2, -1}};
  // The steep rise to 0.95 would carry a careless curve above 1 and back. The loop ends at the key
  // at 1 because the curve falls after it.
  for (float time = 0; time < 0.99f; time += 0.01f) EXPECT_LE(curve.Evaluate(time), curve.Evaluate(time + 0.01f));
  EXPECT_EQ(curve.Evaluate(1), 1);
  EXPECT_EQ(curve.Evaluate(-5), 0);
  EXPECT_EQ(curve.Evaluate(5), -1);
  EXPECT_EQ(Curve().Evaluate(1), 0);
}

}  // namespace
