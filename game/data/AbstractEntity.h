#pragma once

#include <string>

class GameDataTableParser;

// The base of every row class. Those are generated from content/tables/schema.txt as "game/data/rows/NameEntity.h".
struct AbstractEntity {
  std::string id;
};
