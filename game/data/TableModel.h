#pragma once

#include <string_view>
#include <vector>

#include "game/data/AbstractEntity.h"

// What every AbstractDBModel does alike, whatever its row class: reading the file, and the index by id.
class TableModel {
 public:
  TableModel(const TableModel&) = delete;
  TableModel& operator=(const TableModel&) = delete;

  std::string_view FileName() const { return fileName; }

  // Reads the file unless it has been read. A failure leaves the table empty, so the next call tries again;
  // LoadData throws it, TryLoadData logs it.
  void LoadData();
  bool TryLoadData();

 protected:
  explicit TableModel(std::string_view fileName) : fileName(fileName) {}
  virtual ~TableModel() = default;

  const AbstractEntity* FirstWithId(std::string_view id) const;
  const AbstractEntity* LastWithId(std::string_view id) const;

 private:
  virtual void Allocate(size_t count) = 0;
  virtual const AbstractEntity& Create(size_t index, const GameDataTableParser& parser) = 0;

  std::string_view fileName;
  std::vector<const AbstractEntity*> byId;  // sorted; equal ids in file order
  bool loaded = false;
};
