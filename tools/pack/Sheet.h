#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "game/data/TableSchema.h"

// One tab-separated file of content: a line of column names, then a line for each record.
struct Sheet {
  struct Record {
    std::string place;               // "content/tables/Item.tsv:7"
    std::vector<std::string> cells;  // in the schema's order, whatever the file's; empty where it has no such column
  };

  enum class Columns { All, Any };

  // Logs what doesn't fit the schema: unknown, doubled or missing columns, lines of another length, cells of another
  // type, missing and doubled ids.
  static std::vector<Record> Read(const std::filesystem::path& content, const std::string& path,
                                  const TableSchema& schema, Columns needed);
};
