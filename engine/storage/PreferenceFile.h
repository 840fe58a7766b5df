#pragma once

#include <memory>
#include <string>

#include "engine/storage/Preferences.h"

struct sqlite3;
struct sqlite3_stmt;

// The database behind Preferences, locked against other runs for as long as it is open. A copy of it lies beside it,
// and steps in for what a damaged file has lost.
class PreferenceFile {
 public:
  static constexpr const char* kName = "preferences.db";

  explicit PreferenceFile(const std::string& folder);

  // All that can be read, also where nothing can be written; to be called first. Throws a sentence for the player when
  // another run keeps the file, for which it waits some seconds, or when he may not read it.
  PreferenceValues Read();
  bool WasDamaged() const { return wasDamaged; }

  // Stores the values of these keys and deletes the keys without one: all of it, or nothing and throws. In place of a
  // file that was damaged, or has been moved away since, it begins a new one with all values.
  void Write(const PreferenceKeys& keys, const PreferenceValues& values);

  // Waits until all that was written is on the disk itself, and throws if it doesn't get there.
  void Settle();

  // What the copy holds.
  PreferenceValues ReadCopy() const;

 private:
  struct Closer {
    void operator()(sqlite3* database) const;
    void operator()(sqlite3_stmt* statement) const;
  };
  using Database = std::unique_ptr<sqlite3, Closer>;
  using Statement = std::unique_ptr<sqlite3_stmt, Closer>;

  static Database Connect(const std::string& file, int flags, const char* system = nullptr);
  static Database View(const std::string& file);
  static Statement Prepare(sqlite3& database, const char* sql);
  static bool Collect(sqlite3& database, PreferenceValues& values);

  bool ReadOwn(PreferenceValues& values);
  void TryToWrite(const PreferenceKeys& keys, const PreferenceValues& values);
  bool HasMoved() const;
  void Begin();
  void ReserveRoom();
  void Close();
  int FoldLogIn();
  void MakeCopy();

  const std::string path;
  Database database;  // none while the file can't be written
  Statement put;
  Statement erase;
  bool wasDamaged = false;
  bool mustSetAside = false;  // a damaged file is in the way
  bool lacksAll = false;      // the file has yet to get all values
  bool settled = false;       // nothing has been written since Settle
};
