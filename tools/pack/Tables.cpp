/*
 * Packs the tab-separated sheets of the content folders into one data file for each table schema.
 * PackTables goes through the schemas: an ordinary table comes from the sheet of its name in the
 * first folder, while the text table is merged from the sheets below texts in all folders. Both
 * ways yield rows of cells in the schema's order, which are packed together with the column names.
 */
#include "tools/pack/Tables.h"

#include <algorithm>
#include <iterator>
#include <map>
#include <set>

#include "engine/base/Log.h"
#include "game/data/TableFile.h"
#include "tools/pack/PackedFolder.h"
#include "tools/pack/Sheet.h"

namespace fs = std::filesystem;

namespace {

using Records = std::vector<TableFile::Cells>;

constexpr std::string_view kTextTable = "Language";

// The paths are relative to the content folder, and the set sorts them, so sheets are read in the
// same order however the file system lists them. The iterator would throw on a folder that doesn't
// exist, hence the check before it.
std::set<std::string> SheetsIn(const fs::path& content, const std::string& folder) {
  std::set<std::string> paths;
  if (!fs::exists(content / folder)) return paths;
  for (const fs::path& file : fs::recursive_directory_iterator(content / folder)) {
    if (file.extension() == ".tsv") paths.insert(file.lexically_relative(content));
  }
  return paths;
}

std::vector<Sheet::Record> TextRecordsIn(const fs::path& content, const TableSchema& schema) {
  std::vector<Sheet::Record> records;
  for (const std::string& path : SheetsIn(content, "texts")) {
    std::ranges::move(Sheet::Read(content, path, schema, Sheet::Columns::Any), std::back_inserter(records));
  }
  return records;
}

// All files of content/texts make one table. Each brings the languages that it has, so a translation can be a file of
// its own; but a text is given in a language only once.
Records ReadTexts(const std::vector<fs::path>& contents, const TableSchema& schema) {
  // Keyed by id, so the packed texts come out sorted by id and not in the order of the files.
  std::map<std::string, TableFile::Cells> texts;
  for (const fs::path& content : contents) {
    for (const Sheet::Record& record : TextRecordsIn(content, schema)) {
      // A new id takes the whole record, and the loop below is skipped. A known id only has its
      // gaps filled: English from one sheet and Japanese from a later one end up in one row. Where
      // both give a language, the error is logged and the later text stays.
      const auto [text, isNew] = texts.try_emplace(record.cells.front(), record.cells);
      for (size_t column = 1; !isNew && column < record.cells.size(); ++column) {
        if (record.cells[column].empty()) continue;
        if (!text->second[column].empty()) {
          Log::Error("{0}: \"{1}\" is already given in {2}", record.place, text->first, schema.columns[column].name);
        }
        text->second[column] = record.cells[column];
      }
    }
  }
  Records records;
  for (auto& [id, cells] : texts) records.push_back(std::move(cells));
  return records;
}

Records ReadTable(const fs::path& content, const std::string& path, const TableSchema& schema) {
  Records records;
  for (Sheet::Record& record : Sheet::Read(content, path, schema, Sheet::Columns::All)) {
    records.push_back(std::move(record.cells));
  }
  return records;
}

}  // namespace

bool IsTableSource(const fs::path& path) { return *path.begin() == "tables" || *path.begin() == "texts"; }

void PackTables(const std::vector<fs::path>& contents, PackedFolder& packed) {
  const fs::path& content = contents.front();
  std::set<std::string> unread = SheetsIn(content, "tables");
  for (const TableSchema& schema : TableSchemas()) {
    const std::string path = Format("tables/{0}.tsv", schema.name);
    const bool isTexts = schema.name == kTextTable;
    // The text table is not taken off the list, so a sheet of its name below tables is reported as
    // unread.
    if (!isTexts) unread.erase(path);
    const Records records = isTexts ? ReadTexts(contents, schema) : ReadTable(content, path, schema);

    TableFile::Cells names;
    for (const ColumnSchema& column : schema.columns) names.emplace_back(column.name);
    packed.Write(TableFile::PathOf(Format("{0}.data", schema.name)), TableFile::Pack(names, records));
  }
  for (const std::string& path : unread) Log::Error("content/{0}:1: no table of schema.txt is read from here", path);
}
