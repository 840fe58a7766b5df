/*
 * Runs the packing tool as a separate program on a temporary content folder, then checks either
 * its complaints or the tables it packed. The constructor writes each table with its header line,
 * a test overwrites some of them, and Pack runs the tool and returns its lines about tables and
 * texts. A FileStore on the resulting data folder then serves the row models, so Pack has to run
 * first.
 */
#include <gmock/gmock.h>

#include <cstdlib>
#include <filesystem>

#include "engine/base/LogCapture.h"
#include "engine/base/Text.h"
#include "engine/storage/FileStore.h"
#include "game/data/AbstractDBModel.h"
#include "game/data/TableFile.h"
#include "game/data/TableSchema.h"
#include "game/data/rows/LanguageEntity.h"
#include "game/data/rows/TaskEntity.h"
#include "tests/support/TemporaryFolder.h"

namespace {

using testing::HasSubstr;
using testing::IsEmpty;
using testing::Test;
using testing::UnorderedElementsAre;

// Runs the packing tool on content whose tables are all empty, but for what the test writes.
class TablePackingTest : public Test {
 protected:
  TablePackingTest() {
    // The headers come from the schema itself, so a new column needs no change here, and a
    // complaint points to what the test wrote.
    for (const TableSchema& table : TableSchemas()) {
      std::vector<std::string> names;
      for (const ColumnSchema& column : table.columns) names.emplace_back(column.name);
      Write(Format(table.name == "Language" ? "texts/{0}.tsv" : "tables/{0}.tsv", table.name), Join(names, "\t"));
    }
  }

  void Write(const std::string& path, std::string_view text) const { folder.Write("content/" + path, text); }

  // What the tool says about tables and texts.
  std::vector<std::string> Pack() const {
    const std::filesystem::path tool = std::filesystem::path(PackedFolderOfProgram()).replace_filename("pack");
    // The tool runs inside the folder so that its complaints carry relative paths, which the
    // filter below matches on. Its error output goes to a file because std::system returns just a
    // status.
    const std::string command =
        Format("cd '{0}' && '{1}' data /usr/share/fonts content 2> errors", folder.Path(), tool.string());
    const bool succeeded = std::system(command.c_str()) == 0;
    std::vector<std::string> faults = Split(folder.Read("errors"), '\n');
    std::erase_if(faults, [](const std::string& line) {
      return !line.starts_with("content/tables/") && !line.starts_with("content/texts/");
    });
    // A complaint must go with a failing status. The reverse is let through, since the failure may
    // stem from lines that the filter dropped.
    EXPECT_FALSE(succeeded && !faults.empty());
    return faults;
  }

  TemporaryFolder folder;
};

TEST_F(TablePackingTest, ReadsWhatASpreadsheetWritesAndJoinsTranslations) {
  // A byte order mark, CRLF line ends, an id that is not the first column and a blank last line
  // must still give one row.
  Write("tables/Task.tsv", "\uFEFFtimes\tid\tname\r\n3\tshoot\tShoot\r\n\r\n");
  Write("texts/english.tsv", "id\tEN\nfire\tFire\n");
  Write("texts/more/german.tsv", "id\tDE\t#from\nfire\tFeuer\t1a2b\n");
  ASSERT_THAT(Pack(), IsEmpty());

  const FileStore packed(folder.PathOf("data"));
  AbstractDBModel<TaskEntity> tasks;
  AbstractDBModel<LanguageEntity> texts;
  ASSERT_TRUE(tasks.TryLoadData() && texts.TryLoadData());
  ASSERT_EQ(std::pair(tasks.size(), texts.size()), std::pair(size_t{1}, size_t{1}));
  EXPECT_EQ(std::tuple(tasks[0].id, tasks[0].name, tasks[0].times), std::tuple("shoot", "Shoot", 3));
  EXPECT_EQ(std::pair(texts[0].EN, texts[0].DE), (std::pair<std::string, std::string>("Fire", "Feuer")));
}

TEST_F(TablePackingTest, AFileThatIsMissingOrCutShortIsFound) {
  Pack();
  const LogCapture log;
  const FileStore packed(folder.PathOf("data"));
  EXPECT_THAT(packed.FindDamaged(), IsEmpty());
  std::filesystem::remove(folder.PathOf("data/" + TableFile::PathOf("Item.data")));
  folder.Write("data/" + TableFile::PathOf("Task.data"), "");
  EXPECT_THAT(packed.FindDamaged(), UnorderedElementsAre(HasSubstr("Item.data"), HasSubstr("Task.data")));
}

TEST_F(TablePackingTest, NamesFileAndLineOfEveryMistake) {
  Write("tables/Task.tsv", "id\tname\ttimes\na\tA\t2.5\nb\tB\na\tA\t1\n");
  Write("tables/Material.tsv", "id\tnmae\n");
  Write("tables/Scene.tsv", "id\tname\tbundle\tapply\n1\tx\ty\ttrue\n");
  Write("tables/Stray.tsv", "id\n");
  std::filesystem::remove(folder.PathOf("content/tables/Rank.tsv"));
  Write("texts/a.tsv", "id\tEN\nfire\tFire\n");
  Write("texts/b.tsv", "id\tEN\nfire\tShoot\n");
  EXPECT_THAT(Pack(), UnorderedElementsAre(HasSubstr("Task.tsv:2: times must be an integer"),
                                           HasSubstr("Task.tsv:3: 2 cells for 3 columns"),
                                           HasSubstr("Task.tsv:4: the id \"a\""),
                                           HasSubstr("Material.tsv:1: schema.txt gives Material no column \"nmae\""),
                                           HasSubstr("Material.tsv:1: the column \"name\" is missing"),
                                           HasSubstr("Scene.tsv:2: apply must be True or False"),
                                           HasSubstr("Stray.tsv:1:"), HasSubstr("Rank.tsv:1: the file is missing"),
                                           HasSubstr("b.tsv:2: \"fire\" is already given in EN")));
}

}  // namespace
