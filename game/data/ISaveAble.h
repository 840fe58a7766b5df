#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/storage/JsonRecord.h"

// The owner of one saved record, as SaveManager sees it. Owners derive from SaveAble<Data>, below.
class ISaveAble {
 public:
  // What the record is stored under: renaming its class orphans every player's copy.
  virtual std::string_view RecordName() const = 0;
  virtual std::string SaveJson() const = 0;
  // False, with the owner untouched, when the text is no such record.
  virtual bool LoadJson(std::string_view json) = 0;
  virtual void LoadNothing() = 0;

 protected:
  ~ISaveAble() = default;
};

// `Data` is a described class. After each change of its state the owner calls SaveManager::Instance().Save(*this),
// and each way to change it has a row in tests/saved/.
template <class Data>
class SaveAble : public ISaveAble {
 public:
  // A new record of the owner's state.
  virtual Data Save() const = 0;
  // Once, at the boot: the stored record, or none on a first run. The owner may save from here on.
  virtual void Load(std::optional<Data> record) = 0;

  std::string_view RecordName() const final { return TypeOf<Data>().name; }
  std::string SaveJson() const final { return ToJson(Save()); }
  void LoadNothing() final { Load(std::nullopt); }

  bool LoadJson(std::string_view json) final {
    Data record;
    if (!FromJson(json, record)) return false;
    Load(std::move(record));
    return true;
  }

 protected:
  ~SaveAble() = default;
};
