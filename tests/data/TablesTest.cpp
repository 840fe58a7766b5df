/*
 * Puts table files into the file store, loads them through ConfigManager and checks which rows its
 * look-ups return. PutTable packs whole tables, while PutImage stores a hand-written image that
 * may be cut short or absurd; tables that a test does not replace stay as the game has them. Files
 * have to be put before Load, and look-ups find their rows after it. One test leaves the manager
 * out and reads cells straight through the parser.
 */
#include <gmock/gmock.h>

#include <set>

#include "engine/storage/ZlibHelper.h"
#include "game/data/ConfigManager.h"
#include "game/data/GameDataTableParser.h"
#include "game/data/NpcType.h"
#include "game/data/TableFile.h"
#include "game/data/VehicleCategory.h"
#include "game/data/rows/AgentNpcEntity.h"
#include "game/data/rows/LanguageEntity.h"
#include "game/data/rows/MissionEntity.h"
#include "game/data/rows/NpcColliderEntity.h"
#include "game/data/rows/PvpAIEntity.h"
#include "game/data/rows/PvpEntity.h"
#include "game/data/rows/PvpRankEntity.h"
#include "game/data/rows/RankEntity.h"
#include "game/data/rows/VehicleEntity.h"
#include "game/data/rows/WeaponEntity.h"
#include "game/progression/modes/PvpCamp.h"
#include "game/progression/modes/PvpMode.h"
#include "tests/support/TestEngine.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Test;
using namespace std::string_literals;

std::string RowId(const AbstractEntity* row) { return row ? row->id : "none"; }

std::string RowIds(const auto& rows) {
  std::vector<std::string> ids;
  for (const AbstractEntity* row : rows) ids.push_back(row->id);
  return Join(ids, " ");
}

class TablesTest : public Test {
 protected:
  static void PutImage(const std::string& table, const std::string& image) {
    // The image is XORed first and compressed afterwards, so a reader has to decompress it and
    // then XOR.
    Files().Put(TableFile::PathOf(table + ".data"), ZlibHelper::CompressBytes(TableFile::Xor(image)));
  }

  static void PutTable(const std::string& table, const TableFile::Cells& names,
                       const std::vector<TableFile::Cells>& records) {
    Files().Put(TableFile::PathOf(table + ".data"), TableFile::Pack(names, records));
  }

  TestEngine engine;
  ConfigManager& config = ConfigManager::Instance();
};

TEST_F(TablesTest, TheGamesOwnTablesLoadOnceAndTheirRowsStayPut) {
  EXPECT_EQ(config.GetMissionEntity(1, 1), nullptr);
  ASSERT_TRUE(config.Load());
  const MissionEntity* mission = config.GetMissionEntity(1, 5);
  // Numbers are padded to two digits, so (1, 5) finds "Main_01_05". The text overload takes its
  // parts as they are: "1" and "5" find nothing, "01" and "05" do.
  ASSERT_EQ(RowId(mission), "Main_01_05");
  EXPECT_TRUE(mission->open);
  EXPECT_GT(mission->range, 0);
  EXPECT_NE(config.GetLanguageEntity(mission->level + "_name")->EN, "");
  EXPECT_EQ(config.GetMissionEntity("1", "5"), nullptr);
  EXPECT_NE(config.NpcColliderRows().Get("501"), nullptr);

  ASSERT_TRUE(config.Load());
  EXPECT_EQ(config.GetMissionEntity("01", "05"), mission);
}

TEST_F(TablesTest, ReadsTheStoredLayoutAndWhatIsCutOffAsEmpty) {
  // Five rows of two columns; the file ends within the second record.
  PutImage("Sample",
           "\5\0\0\0\2\0\0\0"
           "\2\0id\1\0n"
           "\1\0?\1\0?\0\0\0\0"
           "\1\0x\2\0-7"
           "\1\0y"s);
  GameDataTableParser parser(TableFile::PathOf("Sample.data"));
  EXPECT_EQ(parser.Text("id"), "x");
  EXPECT_EQ(parser.Integer("n"), -7);
  // A column that the table lacks gives nullopt, while a known cell that is cut off gives an empty
  // text. Past the last row even a known column gives nullopt.
  EXPECT_EQ(parser.GetFieldValue("other"), std::nullopt);
  parser.Next();
  EXPECT_EQ(parser.Text("id"), "y");
  EXPECT_EQ(parser.GetFieldValue("n"), "");
  parser.Next();
  EXPECT_TRUE(parser.Eof());
  EXPECT_EQ(parser.GetFieldValue("id"), std::nullopt);

  PutImage("Sample", "\1\0\0\0\1\0\0\0\2\0id"s);
  EXPECT_TRUE(GameDataTableParser(TableFile::PathOf("Sample.data")).Eof());
}

TEST_F(TablesTest, CellsAreFoundByNameAndReadLeniently) {
  // The column "name" comes twice, and the later one wins over "hidden". Both rows have the id 1:
  // GetWeaponEntity finds the first, Get on the list the second. A lower-case "true" counts as
  // false, and "2.5" as an integer or "much" as a number becomes 0.
  PutTable("Weapon", {"name", "use", "level", "damage", "id", "name"},
           {{"hidden", "True", " 7 ", "2.5", "1", "first"}, {"hidden", "true", "2.5", "much", "1", "second"}});
  ASSERT_TRUE(config.Load());
  ASSERT_EQ(config.lstWeaponEntity.size(), 2u);
  const auto valuesOf = [](const WeaponEntity* row) {
    return std::tuple(row->name, row->use, row->level, row->damage);
  };
  EXPECT_EQ(valuesOf(config.GetWeaponEntity("1")), std::tuple("first", true, 7, 2.5f));
  EXPECT_EQ(valuesOf(config.lstWeaponEntity.Get("1")), std::tuple("second", false, 0, 0.0f));
  EXPECT_EQ(config.lstWeaponEntity[0].icon, "");
}

TEST_F(TablesTest, ABadTableStopsTheLoadUntilItIsMended) {
  const std::string path = TableFile::PathOf("Item.data");
  const std::string sound = Files().Read(path).value();
  const std::function<void()> harms[] = {
      [&] { Files().Remove(path); },
      [&] { Files().Put(path, sound.substr(0, sound.size() / 2)); },
      [&] { PutImage("Item", "\xFF\xFF\xFF\xFF\1\0\0\0"s); },
      [&] { PutTable("Item", {"name"}, {{"no id"}}); },
  };
  for (const auto& harm : harms) {
    harm();
    EXPECT_FALSE(config.Load());
    EXPECT_THAT(engine.TakeErrors(), ElementsAre(HasSubstr("Item.data")));
    EXPECT_TRUE(config.lstItemEntity.empty());
    EXPECT_TRUE(config.lstWeaponEntity.empty());
  }
  // Tables ahead of the bad one stay loaded. If the mended run read them again, the number of
  // missions would grow.
  const size_t missions = config.lstMissionEntity.size();
  Files().Put(path, sound);
  EXPECT_TRUE(config.Load());
  EXPECT_NE(config.GetItemEntityById("Coin"), nullptr);
  EXPECT_EQ(config.lstMissionEntity.size(), missions);
}

TEST_F(TablesTest, ATableThatIsReadOnUseIsEmptyWhenItIsMissing) {
  Files().Remove(TableFile::PathOf("NpcCollider.data"));
  EXPECT_TRUE(config.Load());
  EXPECT_TRUE(config.NpcColliderRows().empty());
  EXPECT_EQ(config.NpcColliderRows().Get("501"), nullptr);
  // Two uses give one error, so the failed read is not reported again.
  EXPECT_EQ(engine.TakeErrors().size(), 1u);
}

TEST_F(TablesTest, ScoresLeaveOutTheirUpperEndAndRankingsDoNot) {
  PutTable("PvpRank", {"id", "level", "category", "score"},
           {{"lone", "9", "0", "50"}, {"low", "1", "1", "0-100"}, {"high", "2", "2", "100-102"}});
  PutTable("Rank", {"id", "ranking"}, {{"lone", "5"}, {"top", "1-3"}, {"rest", "4-10"}});
  ASSERT_TRUE(config.Load());

  // 100 belongs to "high" because "0-100" leaves out its end. 102 lies past both ranges and falls
  // back to "low", while "lone", whose score is no range, is not chosen even for 50.
  for (const auto& [score, id] : {std::pair(50, "low"), {99, "low"}, {100, "high"}, {102, "low"}}) {
    EXPECT_EQ(RowId(config.GetPvpRankEntityByScore(score)), id) << score;
  }
  for (const auto& [place, id] : {std::pair(0, "none"), {3, "top"}, {4, "rest"}, {5, "rest"}, {11, "none"}}) {
    EXPECT_EQ(RowId(config.GetRankEntity(place)), id) << place;
  }
  EXPECT_EQ(config.GetPvpRankScoreMin(2), 100);
  std::set<int> drawn;
  for (int i = 0; i < 50; ++i) drawn.insert(config.GetPvpScoreRandom(2));
  EXPECT_THAT(drawn, ElementsAre(100, 101));
  EXPECT_EQ(config.GetPvpScoreRandom(3), 0);
}

TEST_F(TablesTest, LookUpsChooseByTheirOwnRules) {
  PutTable("Weapon", {"id", "level", "use", "damage"},
           {{"strong", "1", "True", "9"},
            {"unused", "1", "", "1"},
            {"a", "1", "True", "5"},
            {"b", "1", "True", "5"},
            {"later", "2", "True", "1"}});
  PutTable("Vehicle", {"id", "category"}, {{"199", "2"}, {"205", "1"}, {"299", "2"}});
  PutTable("Material", {"id", "name"}, {{"1", "Wall"}, {"2", "WallStone"}});
  PutTable("Mission", {"id", "open"}, {{"Main_01_01", "True"}, {"Photo_01_01", "False"}, {"Photo_01_02", "True"}});
  PutTable("AgentNpc", {"id"}, {{"05"}});
  PutTable("Pvp", {"id", "region", "mode"}, {{"solo", "1", "0"}, {"team", "1", "1"}, {"far", "2", "1"}});
  PutTable("PvpAI", {"id", "mode", "camp", "level"}, {{"foe", "1", "0", "3"}, {"friend", "1", "1", "3"}});
  ASSERT_TRUE(config.Load());

  // Damage orders the result upwards and ties keep the table's order: a and b at 5, then strong at
  // 9. Rows without use or of another level drop out.
  EXPECT_EQ(RowIds(config.GetWeaponEntitiesByLevel(1)), "a b strong");
  // The id decides, not the category column: 205 is in although its category is 1, and 199 is out
  // although its category is 2.
  EXPECT_EQ(RowIds(config.GetVehicleEntities(VehicleCategory::船)), "205 299");
  // "Wall" comes first in the table and already fits "WallStone_01", so the longer name is not
  // reached.
  EXPECT_EQ(config.GetMaterial("WallStone_01"), "Wall_High");
  EXPECT_EQ(RowIds(config.GetMissionPhoto()), "Photo_01_02");
  EXPECT_EQ(RowId(config.GetAgentNpcEntity(NpcType::Bomb)), "05");
  EXPECT_EQ(RowId(config.GetPvpEntityRandom(1, PvpMode::Multi)), "team");
  EXPECT_EQ(RowId(config.GetPvpEntityRandom(2, PvpMode::Solo)), "none");
  EXPECT_EQ(RowId(config.GetPvpAIEntity(PvpMode::Multi, PvpCamp::Allied, 3)), "friend");
}

}  // namespace
