#pragma once

#include <string_view>
#include <vector>

#include "game/data/TableModel.h"

// One table: a read-only list of its rows in file order, and a look-up by id. Once read, rows never move.
template <class Row>
class AbstractDBModel final : public TableModel {
 public:
  AbstractDBModel() : TableModel(Row::kFileName) {}
  ~AbstractDBModel() override;

  const std::vector<Row>& GetList() const { return rows; }
  auto begin() const { return rows.begin(); }
  auto end() const { return rows.end(); }
  size_t size() const { return rows.size(); }
  bool empty() const { return rows.empty(); }
  const Row& operator[](size_t index) const { return rows.at(index); }

  // Of rows that share an id, First gives the earliest and Get the latest.
  const Row* First(std::string_view id) const { return static_cast<const Row*>(FirstWithId(id)); }
  const Row* Get(std::string_view id) const { return static_cast<const Row*>(LastWithId(id)); }

  // The first row that passes a test, and all that do.
  const Row* Find(auto&& test) const {
    for (const Row& row : rows) {
      if (test(row)) return &row;
    }
    return nullptr;
  }

  std::vector<const Row*> FindAll(auto&& test) const {
    std::vector<const Row*> found;
    for (const Row& row : rows) {
      if (test(row)) found.push_back(&row);
    }
    return found;
  }

 private:
  void Allocate(size_t count) override { rows = std::vector<Row>(count); }
  const AbstractEntity& Create(size_t index, const GameDataTableParser& parser) override {
    return rows[index] = Row::Create(parser);
  }

  std::vector<Row> rows;
};

// Out of the class, so that whoever only passes tables on needn't know their rows.
template <class Row>
AbstractDBModel<Row>::~AbstractDBModel() = default;
