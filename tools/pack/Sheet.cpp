/*
 * Turns a tab-separated file into records whose cells stand in the order of the schema, whatever
 * the order in the file. ReadHeader works out where each column belongs, and Read uses that for
 * the rows and lets Expectation judge the cells. A bad header gives up the whole file, while a bad
 * row or cell is logged and reading goes on.
 */
#include "tools/pack/Sheet.h"

#include <algorithm>
#include <optional>
#include <set>

#include "engine/base/Log.h"
#include "engine/storage/ByteStream.h"
#include "engine/storage/FileStore.h"

namespace {

// Some spreadsheets put it before the first cell.
constexpr std::string_view kByteOrderMark = "\uFEFF";

// What the cell should have been; empty when it is fine.
std::string_view Expectation(std::string_view cell, ColumnType type) {
  // An empty cell fits every type.
  if (cell.empty()) return {};
  switch (type) {
    case ColumnType::Integer: return TryParse<int>(cell) ? "" : "an integer";
    case ColumnType::Real: return TryParse<float>(cell) ? "" : "a number";
    case ColumnType::Flag: return cell == "True" || cell == "False" ? "" : "True or False";
    case ColumnType::Text: break;
  }
  // Only text gets this far. The limit counts bytes, not letters.
  if (cell.size() > ByteStream::kLongestText) return "shorter";
  return ToValidUtf8(cell) == cell ? "" : "UTF-8";
}

// For each of the file's columns, its place in the schema; beyond it for a note, whose name begins with "#".
std::optional<std::vector<size_t>> ReadHeader(std::string_view line, const std::string& place,
                                              const TableSchema& schema, Sheet::Columns needed) {
  const std::vector<std::string_view> names = SplitViews(line, '\t');
  std::vector<size_t> places;
  bool sound = true;
  for (const std::string_view name : names) {
    // An unknown name yields the end of the schema, and so a place equal to the number of columns.
    // With the columns id, name and price, the header "price, #note, id" gives 2, 3, 0.
    places.push_back(std::ranges::find(schema.columns, name, &ColumnSchema::name) - schema.columns.begin());
    if (places.back() < schema.columns.size() || name.starts_with('#')) continue;
    Log::Error("{0}: schema.txt gives {1} no column \"{2}\"", place, schema.name, name);
    sound = false;
  }
  for (const ColumnSchema& column : schema.columns) {
    const auto count = std::ranges::count(names, column.name);
    // With Columns::Any a column may be missing, except for the id; a doubled one is refused
    // either way.
    if (count == 1 || (count == 0 && needed == Sheet::Columns::Any && column.name != "id")) continue;
    Log::Error("{0}: the column \"{1}\" is {2}", place, column.name, count == 0 ? "missing" : "doubled");
    sound = false;
  }
  return sound ? std::optional(places) : std::nullopt;
}

}  // namespace

std::vector<Sheet::Record> Sheet::Read(const std::filesystem::path& content, const std::string& path,
                                       const TableSchema& schema, Columns needed) {
  const auto placeOf = [&](size_t index) { return Format("content/{0}:{1}", path, index + 1); };
  std::string text = ReadWholeFile(content / path).value_or("");
  // Left in place, the mark would become part of the first column's name, which would then match
  // nothing. It goes before the text is split, because the lines are views into it.
  if (text.starts_with(kByteOrderMark)) text.erase(0, kByteOrderMark.size());
  const std::vector<std::string_view> lines = Lines(text);
  if (lines.empty()) {
    Log::Error("{0}: the file is missing or empty", placeOf(0));
    return {};
  }
  const std::optional<std::vector<size_t>> places = ReadHeader(lines[0], placeOf(0), schema, needed);
  if (!places) return {};

  std::vector<Record> records;
  std::set<std::string> ids;
  for (size_t index = 1; index < lines.size(); ++index) {
    // Blank lines are skipped but still counted, so the places in the messages keep to the file's
    // own lines.
    if (Trim(lines[index]).empty()) continue;
    Record record{placeOf(index), std::vector<std::string>(schema.columns.size())};
    const std::vector<std::string_view> cells = SplitViews(lines[index], '\t');
    // With a cell too many or too few it is unclear which belongs where, so the whole row is
    // dropped.
    if (cells.size() != places->size()) {
      Log::Error("{0}: {1} cells for {2} columns", record.place, cells.size(), places->size());
      continue;
    }
    for (size_t i = 0; i < cells.size(); ++i) {
      if ((*places)[i] == schema.columns.size()) continue;
      const ColumnSchema& column = schema.columns[(*places)[i]];
      if (const std::string_view expected = Expectation(cells[i], column.type); !expected.empty()) {
        Log::Error("{0}: {1} must be {2}", record.place, column.name, expected);
        // The refused cell stays empty in the record, and the rest of the row is still read.
        continue;
      }
      record.cells[(*places)[i]] = cells[i];
    }
    // The first cell is taken for the id, so the schema has to list that column first.
    const std::string& id = record.cells.front();
    if (id.empty() || !ids.insert(id).second) Log::Error("{0}: the id \"{1}\" is empty or taken", record.place, id);
    records.push_back(std::move(record));
  }
  return records;
}
