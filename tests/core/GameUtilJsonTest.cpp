/*
 * Checks two families of JSON getters: lenient ones that convert between flags, numbers and texts,
 * and strict ones that throw a message naming the type they found. Each case wraps one value in a
 * small map under the key "k" and reads it back. The last lines cover the lookups with a fallback
 * in an ordered map.
 */
#include "attic/core/GameUtilJson.h"

#include <gmock/gmock.h>

#include "engine/base/OrderedMap.h"

namespace {

using testing::ElementsAre;
using testing::ThrowsMessage;

Json MapWith(std::string_view value) { return *Json::Parse(Format("{{\"k\":{0}}}", value)); }

// "error" for one that throws.
template <class T>
std::string Converted(std::string_view value) {
  try {
    return ToText(*GameUtil::GetNullable<T>(MapWith(value), "k"));
  } catch (const std::runtime_error&) {
    return "error";
  }
}

TEST(JsonGetters, ConvertBetweenFlagsNumbersAndTexts) {
  // Halves go to the even neighbour, so 1.5 and 2.5 both give 2. For unsigned, whole numbers wrap
  // at 2^32: -1 becomes 4294967295 and 4294967298 becomes 2, whereas int refuses what does not
  // fit. Flags in texts may have spaces and mixed case.
  const std::array<const char*, 6> cases[] = {
      // value, bool, int, unsigned, long, text
      {"null", "False", "0", "0", "0", ""},
      {"true", "True", "1", "1", "1", "True"},
      {"1.5", "True", "2", "2", "2", "1.5"},
      {"2.5", "True", "2", "2", "2", "2.5"},
      {"-1.5", "True", "-2", "error", "-2", "-1.5"},
      {"-1", "True", "-1", "4294967295", "-1", "-1"},
      {"4294967298", "True", "error", "2", "4294967298", "4294967298"},
      {"1e+19", "True", "error", "error", "error", "1e+19"},
      {"\"12\"", "error", "12", "12", "12", "12"},
      {"\" tRUe \"", "True", "error", "error", "error", " tRUe "},
      {"[]", "error", "error", "error", "error", "error"},
  };
  for (const auto& [value, flag, whole, natural, wide, text] : cases) {
    EXPECT_THAT((std::array{Converted<bool>(value), Converted<int>(value), Converted<std::uint32_t>(value),
                            Converted<std::int64_t>(value), Converted<std::string>(value)}),
                ElementsAre(flag, whole, natural, wide, text))
        << value;
  }
  // The type of the fallback decides the conversion, here from text to float.
  EXPECT_EQ(GameUtil::GetOrDefault(MapWith("\"0.25\""), "k", 7.0f), 0.25f);
  EXPECT_EQ(GameUtil::GetOrDefault(MapWith("1"), "missing", 7), 7);
}

TEST(JsonGetters, TheStrictOnesSayWhatTheyFound) {
  using namespace GameUtil;
  const auto says = [](const char* message) { return ThrowsMessage<std::runtime_error>(testing::StrEq(message)); };
  EXPECT_EQ(GetOrThrow<std::string>(MapWith("\"a\""), "k"), "a");
  EXPECT_FALSE(GetOrThrow<bool>(MapWith("null"), "k"));
  EXPECT_THAT([] { GetOrThrow<bool>(MapWith("1"), "x"); }, says("Expected argument x of type Boolean"));
  // Strict means no conversion, not even from a whole number to a double.
  EXPECT_THAT([] { GetOrThrow<double>(MapWith("1"), "k"); },
              says("Expected argument k to have type Double but had type Int64"));

  // An empty list passes for an empty dictionary and the other way round. A filled list does not.
  EXPECT_TRUE(GetDictionary(MapWith("[]"), "k"));
  EXPECT_FALSE(GetDictionary(MapWith("[1]"), "k"));
  EXPECT_TRUE(GetList(MapWith("{}"), "k").value().empty());
  EXPECT_FALSE(GetList(MapWith("null"), "k"));
  // A null element keeps its place as an empty optional, so positions stay aligned.
  EXPECT_THAT(GetList<std::int64_t>(MapWith("[4,null]"), "k").value(), ElementsAre(4, std::nullopt));
  EXPECT_THAT([] { GetList(MapWith("[4]"), "k"); }, says("GetList(\"k\") -- Type is actually: Int64"));

  // This is 2^53 + 1, which a double cannot hold, so a detour through floating point would change
  // the last digit.
  EXPECT_EQ(GetOrParseLongOrThrow(MapWith("\"9007199254740993\""), "k"), 9007199254740993);
  for (const char* bad : {"\"x\"", "1.5", "null"}) EXPECT_ANY_THROW(GetOrParseLongOrThrow(MapWith(bad), "k"));

  OrderedMap<std::string, int> counts;
  counts["a"] = 2;
  EXPECT_EQ(std::tuple(Fetch(counts, "a", 5), Fetch(counts, "b", 5), GetValue(counts, "b")), std::tuple(2, 5, 0));
}

}  // namespace
