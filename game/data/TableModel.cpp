/*
 * Reads a table's rows once and finds them by id. LoadData has the derived class make the rows
 * through Allocate and Create, then sorts pointers to them, in which the two lookups search by
 * halves.
 */
#include "game/data/TableModel.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "game/data/GameDataTableParser.h"
#include "game/data/TableFile.h"

namespace {

constexpr auto kIdOf = [](const AbstractEntity* row) { return std::string_view(row->id); };

}  // namespace

void TableModel::LoadData() {
  if (loaded) return;
  const std::string path = TableFile::PathOf(fileName);
  GameDataTableParser parser(path);
  // A table without records may lack the column, as no row needs an id then.
  if (!parser.Eof() && !parser.GetFieldValue("id")) throw TableError(path, "has no column \"id\"");

  // byId keeps the rows' addresses, so room for all of them must be made before the first is
  // created, and they must not move later.
  Allocate(parser.RecordCount());
  for (; !parser.Eof(); parser.Next()) byId.push_back(&Create(byId.size(), parser));
  std::ranges::stable_sort(byId, {}, kIdOf);
  loaded = true;
}

bool TableModel::TryLoadData() {
  try {
    LoadData();
  } catch (const TableError& error) {
    Log::ErrorOnce("{0}", error.what());
  }
  return loaded;
}

const AbstractEntity* TableModel::FirstWithId(std::string_view id) const {
  const auto matches = std::ranges::equal_range(byId, id, {}, kIdOf);
  return matches.empty() ? nullptr : matches.front();
}

const AbstractEntity* TableModel::LastWithId(std::string_view id) const {
  const auto matches = std::ranges::equal_range(byId, id, {}, kIdOf);
  return matches.empty() ? nullptr : matches.back();
}
