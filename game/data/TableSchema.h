#pragma once

#include <span>
#include <string_view>

enum class ColumnType { Text, Integer, Real, Flag };

struct ColumnSchema {
  std::string_view name;
  ColumnType type;
};

struct TableSchema {
  std::string_view name;
  std::span<const ColumnSchema> columns;  // the first is "id"
};

// What content/tables/schema.txt says, for the tool that checks and packs the tables.
std::span<const TableSchema> TableSchemas();
