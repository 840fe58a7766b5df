#include "engine/storage/PreferenceFile.h"

#include <sqlite3.h>

#include <filesystem>
#include <limits>
#include <stdexcept>

#include "engine/base/Log.h"

namespace {

// A commit only appends to the write-ahead log. That hands it to the operating system, which keeps it whatever
// becomes of the process, without waiting for the disk; a loss of power may cost the last commits, never the file.
// Folding the log in does wait, and is left to Settle, unless 8192 pages (a thousand busy frames) pile up before it.
constexpr const char* kSetUp = R"(
  PRAGMA locking_mode = EXCLUSIVE;
  PRAGMA journal_mode = WAL;
  PRAGMA synchronous = NORMAL;
  PRAGMA wal_autocheckpoint = 8192;
  CREATE TABLE IF NOT EXISTS preferences (key TEXT PRIMARY KEY NOT NULL, value) WITHOUT ROWID;
)";

// The first write into an empty log waits for the disk. This one takes that wait off the frames.
constexpr const char* kBeginLog = "PRAGMA user_version = 1";

// Long enough for a run that is just quitting to let go of the file.
constexpr int kLockWaitMilliseconds = 250;

constexpr const char* kLogSuffix = "-wal";

struct DamagedFile : std::runtime_error {
  using runtime_error::runtime_error;
};

// Renames the file, and its log with it, to the first name that no earlier casualty has.
std::string SetAside(const std::string& path) {
  std::string aside;
  int number = 0;
  do {
    aside = path + ".damaged-" + std::to_string(++number);
  } while (std::filesystem::exists(aside));
  if (std::filesystem::exists(path + kLogSuffix)) std::filesystem::rename(path + kLogSuffix, aside + kLogSuffix);
  std::filesystem::rename(path, aside);
  return aside;
}

std::string TextOf(sqlite3_stmt* row, int column) {
  const auto* bytes = static_cast<const char*>(sqlite3_column_blob(row, column));
  return bytes ? std::string(bytes, sqlite3_column_bytes(row, column)) : std::string();
}

PreferenceValue ValueOf(sqlite3_stmt* row, int column) {
  switch (sqlite3_column_type(row, column)) {
    case SQLITE_INTEGER: return sqlite3_column_int(row, column);
    case SQLITE_FLOAT: return static_cast<float>(sqlite3_column_double(row, column));
    case SQLITE_NULL: return std::numeric_limits<float>::quiet_NaN();  // which SQLite stores as null
    default: return TextOf(row, column);
  }
}

int Bind(sqlite3_stmt* statement, int place, int value) { return sqlite3_bind_int(statement, place, value); }
int Bind(sqlite3_stmt* statement, int place, float value) { return sqlite3_bind_double(statement, place, value); }
int Bind(sqlite3_stmt* statement, int place, const std::string& value) {
  return sqlite3_bind_text64(statement, place, value.data(), value.size(), SQLITE_STATIC, SQLITE_UTF8);
}

}  // namespace

std::unique_ptr<PreferenceFile> PreferenceFile::Open(const std::string& folder, PreferenceValues& values) {
  std::filesystem::create_directories(folder);
  const std::string path = std::filesystem::absolute(folder) / kName;
  try {
    auto file = std::make_unique<PreferenceFile>(path);
    values = file->ReadAll();
    return file;
  } catch (const DamagedFile& damage) {
    Log::Error("The preferences are damaged ({0}) and were set aside as {1}", damage.what(), SetAside(path));
    auto file = std::make_unique<PreferenceFile>(path);
    file->replacesDamaged = true;
    return file;
  }
}

PreferenceFile::PreferenceFile(const std::string& path) {
  sqlite3* opened = nullptr;
  const int status = sqlite3_open(path.c_str(), &opened);
  database.reset(opened);
  Check(status);
  // Closing must leave a damaged file and its log as they were found.
  Check(sqlite3_db_config(opened, SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, nullptr));
  Check(sqlite3_busy_timeout(opened, kLockWaitMilliseconds));
  Execute(kSetUp);
  Execute(kBeginLog);
  put = Prepare("INSERT OR REPLACE INTO preferences VALUES (?1, ?2)");
  erase = Prepare("DELETE FROM preferences WHERE key = ?1");
}

PreferenceValues PreferenceFile::ReadAll() {
  PreferenceValues values;
  const Statement rows = Prepare("SELECT key, value FROM preferences");
  int status = SQLITE_OK;
  while ((status = sqlite3_step(rows.get())) == SQLITE_ROW) {
    values.emplace(TextOf(rows.get(), 0), ValueOf(rows.get(), 1));
  }
  Check(status);
  return values;
}

void PreferenceFile::Write(const PreferenceKeys& keys, const PreferenceValues& values) {
  settled = false;
  try {
    Execute("BEGIN");
    for (const std::string& key : keys) {
      const auto entry = values.find(key);
      const Statement& statement = entry != values.end() ? put : erase;
      Check(Bind(statement.get(), 1, key));
      if (entry != values.end()) {
        Check(std::visit([&](const auto& value) { return Bind(statement.get(), 2, value); }, entry->second));
      }
      Run(statement);
    }
    Execute("COMMIT");
  } catch (...) {
    sqlite3_exec(database.get(), "ROLLBACK", nullptr, nullptr, nullptr);
    throw;
  }
}

bool PreferenceFile::Settle() {
  if (settled) return true;
  const int status = sqlite3_wal_checkpoint_v2(database.get(), nullptr, SQLITE_CHECKPOINT_TRUNCATE, nullptr, nullptr);
  settled = status == SQLITE_OK && sqlite3_exec(database.get(), kBeginLog, nullptr, nullptr, nullptr) == SQLITE_OK;
  return settled;
}

PreferenceFile::Statement PreferenceFile::Prepare(const char* sql) {
  sqlite3_stmt* statement = nullptr;
  Check(sqlite3_prepare_v2(database.get(), sql, -1, &statement, nullptr));
  return Statement(statement);
}

void PreferenceFile::Execute(const char* sql) { Check(sqlite3_exec(database.get(), sql, nullptr, nullptr, nullptr)); }

void PreferenceFile::Run(const Statement& statement) {
  sqlite3_step(statement.get());
  Check(sqlite3_reset(statement.get()));  // which repeats the step's error
}

void PreferenceFile::Check(int status) const {
  if (status == SQLITE_OK || status == SQLITE_DONE) return;
  if (status == SQLITE_CORRUPT || status == SQLITE_NOTADB) throw DamagedFile(sqlite3_errmsg(database.get()));
  throw std::runtime_error(sqlite3_errmsg(database.get()));
}

void PreferenceFile::Closer::operator()(sqlite3* database) const { sqlite3_close(database); }
void PreferenceFile::Closer::operator()(sqlite3_stmt* statement) const { sqlite3_finalize(statement); }
