/*
 * Unpacks a whole table into one flat list of texts and reads the current record out of it by
 * column name. The constructor fills the list, Next moves on by one record, and the typed getters
 * parse what GetFieldValue finds. The views handed out point into that list, so they must not
 * outlive the parser.
 */
#include "game/data/GameDataTableParser.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "engine/storage/ByteStream.h"
#include "game/data/TableFile.h"

GameDataTableParser::GameDataTableParser(const std::string& path) {
  ByteStream image(TableFile::ReadImage(path));
  const auto rows = image.Read<int32_t>();
  const auto columns = image.Read<int32_t>();
  if (rows < 0 || columns < 0) throw TableError(path, "has a negative size");

  columnCount = columns;
  // 10 rows make 7 records; fewer rows than the header has make none, not a negative count.
  recordCount = std::max(rows, TableFile::kHeaderRows) - TableFile::kHeaderRows;
  while (cells.size() < rows * columnCount && image.Remaining() > 0) cells.push_back(image.ReadUTF8String());
}

void GameDataTableParser::Next() {
  if (!Eof()) ++record;
}

std::optional<std::string_view> GameDataTableParser::GetFieldValue(std::string_view name) const {
  if (Eof()) return std::nullopt;
  // A table has some twenty columns: comparing their names costs no more than hashing one.
  for (size_t column = std::min(columnCount, cells.size()); column-- > 0;) {
    if (cells[column] == name) return Cell(TableFile::kHeaderRows + record, column);
  }
  return std::nullopt;
}

int GameDataTableParser::Integer(std::string_view name) const { return ParseInt(Text(name)); }
float GameDataTableParser::Real(std::string_view name) const { return ParseFloat(Text(name)); }
bool GameDataTableParser::Flag(std::string_view name) const { return ParseBool(Text(name)); }

std::string_view GameDataTableParser::Cell(size_t row, size_t column) const {
  // Record 2 sits in row 5, so with 5 columns its column 1 is cell 26. If the file ended early,
  // the cell is missing and reads as empty.
  const size_t index = row * columnCount + column;
  return index < cells.size() ? cells[index] : std::string_view();
}
