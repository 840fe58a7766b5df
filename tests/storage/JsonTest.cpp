/*
 * Checks the JSON value type and the records that DESCRIBE maps onto it. Writing has one fixed
 * form, so equal records give equal text. Reading is lenient about members that are missing,
 * unknown or null, but a member of the wrong kind fails the whole record. A plain value that does
 * not fit the type asked for gives the caller's fallback.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "engine/base/DateTime.h"
#include "engine/storage/JsonRecord.h"

namespace {

// The gap in the numbering shows that records store an enum's value: Carved is written as 4 and
// not as its position 1.
enum class Grip { Plain, Carved = 4 };

struct Gun {
  std::string id;
  Grip grip = Grip::Plain;

  bool isCarved() const { return grip == Grip::Carved; }

  // isCarved is a method, so it is written with the record but has nothing to be loaded into;
  // reading passes over it.
  DESCRIBE(Gun, (), id, grip, isCarved)
};

struct Cabinet {
  std::optional<std::string> owner;
  float zoom = 0.5f;
  int64_t rounds = 7;
  bool locked = false;
  DateTime opened;
  std::vector<Gun> guns;
  OrderedMap<std::string, std::string> notes;

  DESCRIBE(Cabinet, (), owner, zoom, rounds, locked, opened, guns, notes)
};

TEST(JsonTest, KeepsKindsAndOrder) {
  // The lowest 64-bit integer must survive exactly, and 1.0 must not turn into 1.
  const std::string text = R"({"z":[1,1.0,-9223372036854775808,true,null],"a":{"é":"\"\n"}})";
  const Json json = Json::Parse(text).value();
  EXPECT_EQ(json.Write(), text);
  EXPECT_TRUE(json["z"][0].IsInteger());
  EXPECT_TRUE(json["z"][1].IsDouble());
  EXPECT_EQ(json["a"]["é"].AsText(), "\"\n");
}

TEST(JsonTest, WhatIsMissingOrDoesNotFitGivesTheFallback) {
  // 4294967297 is 2^32 + 1 and would become 1 if it were cut to 32 bits; it has to give the
  // fallback instead.
  const Json json = Json::Parse(R"({"big":4294967297,"huge":1e300,"text":"5"})").value();
  for (const char* key : {"big", "huge", "text", "missing"}) EXPECT_EQ(json[key].AsInt(-1), -1) << key;
  // Indexing something missing gives null again, so a path can be followed without checking each
  // step.
  EXPECT_TRUE(json["missing"]["deeper"][3].IsNull());
}

TEST(JsonTest, RefusesWhatIsNotJsonOrBottomless) {
  for (const char* text : {"", "{", "[1,]", "{} x", "\"\xFF\""}) EXPECT_FALSE(Json::Parse(text)) << text;
  // Well formed but 200,000 levels deep; it must be refused before a recursive reader runs out of
  // stack.
  EXPECT_FALSE(Json::Parse(std::string(200'000, '[') + std::string(200'000, ']')));
}

TEST(JsonTest, WritesWhateverItHolds) {
  Json json;
  json.Set("list", "replaced");
  // Values that JSON cannot express are still written as valid JSON: NaN as null, a stray byte as
  // the replacement character. The float 0.2 is not widened to a longer decimal.
  json.Set("list", Json::List{0.2f, NAN, "a\xFF"});
  EXPECT_EQ(json.Write(), "{\"list\":[0.2,null,\"a\uFFFD\"]}");
}

TEST(JsonTest, ARecordHasOneStoredForm) {
  // The number of rounds is 2^53 + 1, which a double cannot hold, so it fails if integers pass
  // through one.
  Cabinet cabinet{.zoom = 0.2f, .rounds = 9'007'199'254'740'993, .locked = true, .guns = {{"101", Grip::Carved}}};
  cabinet.opened = DateTime(2024, 3, 9, 18, 5, 0, DateTimeKind::Universal);
  cabinet.notes["scope"] = "1";
  cabinet.notes["ammo"] = "";
  const std::string stored = R"({"owner":null,"zoom":0.2,"rounds":9007199254740993,"locked":true,)"
                             R"("opened":"2024-03-09T18:05:00Z","guns":[{"id":"101","grip":4,"isCarved":true}],)"
                             R"("notes":{"scope":"1","ammo":""}})";
  EXPECT_EQ(ToJson(cabinet), stored);

  // Starts with other contents, because loading must replace them: null clears the owner, and one
  // gun takes the place of two.
  Cabinet loaded{.owner = "someone", .guns = {{"old"}, {"older"}}};
  ASSERT_TRUE(FromJson(stored, loaded));
  EXPECT_EQ(ToJson(loaded), stored);
}

TEST(JsonTest, ARecordOfAnotherVersionLoads) {
  Cabinet cabinet{.guns = {{"starter"}}};
  // Null empties a list but leaves a plain number at its default; the unknown member is ignored
  // and the absent rounds stay 7.
  ASSERT_TRUE(FromJson(R"({"gone":[1],"guns":null,"owner":"Ida","zoom":null})", cabinet));
  EXPECT_EQ(cabinet.owner, "Ida");
  EXPECT_EQ(cabinet.zoom, 0.5f);
  EXPECT_EQ(cabinet.rounds, 7);
  EXPECT_TRUE(cabinet.guns.empty());
}

TEST(JsonTest, ANumberGoneWrongDoesNotSpoilItsRecord) {
  Cabinet loaded;
  // Infinity is written as null, which leaves the default of 0.5 on loading, while the 3 beside it
  // survives.
  ASSERT_TRUE(FromJson(ToJson(Cabinet{.zoom = INFINITY, .rounds = 3}), loaded));
  EXPECT_EQ(std::pair(loaded.zoom, loaded.rounds), std::pair(0.5f, int64_t{3}));
}

TEST(JsonTest, AMemberThatDoesNotFitFailsTheRecord) {
  for (const char* text : {"null", "[]", R"({"rounds":"many"})", R"({"rounds":1.5})", R"({"guns":{}})",
                           R"({"guns":[7]})", R"({"notes":{"a":[]}})", R"({"opened":"soon"})"}) {
    Cabinet cabinet;
    EXPECT_FALSE(FromJson(text, cabinet)) << text;
  }
}

}  // namespace
