#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Walks the records of one packed table (see TableFile.h) and hands out their cells by column name.
class GameDataTableParser {
 public:
  // Reads the whole file and stands on its first record. Throws a TableError when the file is missing or damaged.
  explicit GameDataTableParser(const std::string& path);

  size_t RecordCount() const { return recordCount; }
  bool Eof() const { return record >= recordCount; }
  void Next();

  // None past the last record and for a name that no column has. Of two columns with one name, the later counts.
  std::optional<std::string_view> GetFieldValue(std::string_view name) const;

  // What is absent or unreadable gives "", 0 or false. Only "True" is true.
  std::string_view Text(std::string_view name) const { return GetFieldValue(name).value_or(""); }
  int Integer(std::string_view name) const;
  float Real(std::string_view name) const;
  bool Flag(std::string_view name) const;

 private:
  std::string_view Cell(size_t row, size_t column) const;

  std::vector<std::string> cells;  // row by row, as far as the file goes; the rest are empty
  size_t columnCount = 0;
  size_t recordCount = 0;
  size_t record = 0;
};
