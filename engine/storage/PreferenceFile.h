#pragma once

#include <memory>
#include <string>

#include "engine/storage/Preferences.h"

struct sqlite3;
struct sqlite3_stmt;

// The database behind Preferences, locked against other runs for as long as it is open.
class PreferenceFile {
 public:
  static constexpr const char* kName = "preferences.db";

  // Opens or begins the folder's file and reads it into `values`. Throws when it can't.
  static std::unique_ptr<PreferenceFile> Open(const std::string& folder, PreferenceValues& values);

  explicit PreferenceFile(const std::string& path);

  bool ReplacesDamaged() const { return replacesDamaged; }

  // Stores the values of these keys and deletes the keys without one: all of it, or nothing and throws.
  void Write(const PreferenceKeys& keys, const PreferenceValues& values);

  // Waits until all that was written is on the disk itself.
  bool Settle();

 private:
  struct Closer {
    void operator()(sqlite3* database) const;
    void operator()(sqlite3_stmt* statement) const;
  };
  using Statement = std::unique_ptr<sqlite3_stmt, Closer>;

  PreferenceValues ReadAll();
  Statement Prepare(const char* sql);
  void Execute(const char* sql);
  void Run(const Statement& statement);
  void Check(int status) const;

  std::unique_ptr<sqlite3, Closer> database;
  Statement put;
  Statement erase;
  bool replacesDamaged = false;
  bool settled = false;  // nothing has been written since Settle
};
