#include "engine/storage/PreferenceFile.h"

#include <sqlite3.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <limits>
#include <stdexcept>
#include <thread>

#include "engine/base/Log.h"

namespace fs = std::filesystem;

namespace {

// A commit only appends to the write-ahead log. That hands it to the operating system, which keeps it whatever
// becomes of the process, without waiting for the disk; a loss of power may cost the last commits, never the file.
// Folding the log in does wait, and is left to Settle, unless 8192 pages (a thousand busy frames) pile up before it.
constexpr const char* kSetUp = R"(
  PRAGMA journal_mode = WAL;
  PRAGMA journal_size_limit = 524288;
  PRAGMA synchronous = NORMAL;
  PRAGMA wal_autocheckpoint = 8192;
  CREATE TABLE IF NOT EXISTS preferences (key TEXT PRIMARY KEY NOT NULL, value) WITHOUT ROWID;
)";

// The first write into an empty log waits for the disk. This one takes that wait off the frames.
constexpr const char* kBeginLog = "PRAGMA user_version = 1";

// File and log each keep at least this much of the disk, several times what all progress needs: so saving goes on when
// others have filled the rest.
constexpr int kReservedBytes = 1 << 19;

// A run that is just quitting may hold the file for over a second.
constexpr std::chrono::seconds kPatience{5};
constexpr std::chrono::milliseconds kBetweenTries{50};

constexpr const char* kLogSuffix = "-wal";
constexpr const char* kCopySuffix = ".copy";

class DatabaseError : public std::runtime_error {
 public:
  explicit DatabaseError(sqlite3& database)
      : runtime_error(sqlite3_errmsg(&database)), code(sqlite3_extended_errcode(&database)) {}

  bool IsInUse() const { return (code & 0xFF) == SQLITE_BUSY; }
  bool IsDamage() const {
    const int kind = code & 0xFF;
    return kind == SQLITE_CORRUPT || kind == SQLITE_NOTADB || code == SQLITE_IOERR_READ;
  }

  const int code;
};

void Check(int status, sqlite3& database) {
  if (status != SQLITE_OK) throw DatabaseError(database);
}

void Execute(sqlite3& database, const char* sql) {
  Check(sqlite3_exec(&database, sql, nullptr, nullptr, nullptr), database);
}

// Says whether it has found a row.
bool Step(sqlite3_stmt& statement) {
  const int status = sqlite3_step(&statement);
  if (status != SQLITE_ROW && status != SQLITE_DONE) throw DatabaseError(*sqlite3_db_handle(&statement));
  return status == SQLITE_ROW;
}

// And makes it ready to be bound anew.
void Run(sqlite3_stmt& statement) {
  sqlite3_step(&statement);
  Check(sqlite3_reset(&statement), *sqlite3_db_handle(&statement));  // which repeats the step's error
}

// Also when it lies in a folder that may not be looked into.
bool IsThere(const std::string& file) {
  std::error_code error;
  return fs::status(file, error).type() != fs::file_type::not_found;
}

// Renames the file, and its log with it, to the first name that no earlier casualty has.
void SetAside(const std::string& path) {
  std::string aside;
  int number = 0;
  do {
    aside = path + ".damaged-" + std::to_string(++number);
  } while (IsThere(aside));
  if (IsThere(path + kLogSuffix)) fs::rename(path + kLogSuffix, aside + kLogSuffix);
  if (IsThere(path)) fs::rename(path, aside);
  Log::Error("The preferences are damaged and were set aside as {0}. What could be read is kept", aside);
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

void Bind(sqlite3_stmt& statement, int place, int value) { sqlite3_bind_int(&statement, place, value); }
void Bind(sqlite3_stmt& statement, int place, float value) { sqlite3_bind_double(&statement, place, value); }
// The text must live until the statement has run.
void Bind(sqlite3_stmt& statement, int place, const std::string& value) {
  sqlite3_bind_text64(&statement, place, value.data(), value.size(), SQLITE_STATIC, SQLITE_UTF8);
}

}  // namespace

PreferenceFile::PreferenceFile(const std::string& folder) : path(fs::absolute(folder) / kName) {}

PreferenceValues PreferenceFile::Read() {
  PreferenceValues values;
  wasDamaged = !ReadOwn(values);
  if (wasDamaged || values.empty()) {
    values.merge(ReadCopy());
    wasDamaged = wasDamaged || !values.empty();
  }
  mustSetAside = lacksAll = wasDamaged;
  return values;
}

// Keeps the database open if it may be written. Says whether nothing was damaged.
bool PreferenceFile::ReadOwn(PreferenceValues& values) {
  std::error_code ignored;  // then there is no file, or it can only be read
  fs::create_directories(fs::path(path).parent_path(), ignored);
  const auto giveUp = std::chrono::steady_clock::now() + kPatience;
  while (true) {
    try {
      database = Connect(path, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE);
      return Collect(*database, values);
    } catch (const DatabaseError& error) {
      database = nullptr;
      if (!error.IsInUse()) break;
    }
    if (std::chrono::steady_clock::now() > giveUp) {
      throw std::runtime_error("The game is already running. The firm keeps one set of books, and opens it once.");
    }
    std::this_thread::sleep_for(kBetweenTries);
  }
  try {
    return !IsThere(path) || Collect(*View(path), values);
  } catch (const DatabaseError& error) {
    throw std::runtime_error(
        Format("Your progress is safe, but the firm may not read it ({0}). Please see to the rights of {1}.",
               error.what(), path));
  }
}

PreferenceValues PreferenceFile::ReadCopy() const {
  PreferenceValues values;
  const std::string copy = path + kCopySuffix;
  Guarded("Reading the preferences' copy", [&] {
    if (IsThere(copy)) Collect(*View(copy), values);
  });
  return values;
}

void PreferenceFile::Write(const PreferenceKeys& keys, const PreferenceValues& values) {
  try {
    TryToWrite(keys, values);
  } catch (const DatabaseError& refusal) {
    if (refusal.IsDamage()) {
      mustSetAside = lacksAll = true;
    } else if (database) {
      FoldLogIn();  // which makes room on a full disk
    }
    TryToWrite(keys, values);
  }
}

void PreferenceFile::TryToWrite(const PreferenceKeys& keys, const PreferenceValues& values) {
  if (HasMoved()) {
    if (IsThere(path)) throw std::runtime_error("another file has taken the place of " + path);
    Close();
    lacksAll = true;
  }
  if (mustSetAside) {
    Close();
    SetAside(path);
    mustSetAside = false;
  }
  if (!erase) Begin();
  if (keys.empty() && !lacksAll) return;

  settled = false;
  try {
    Execute(*database, "BEGIN");
    for (const auto& [key, value] : values) {
      if (!lacksAll && !keys.contains(key)) continue;
      Bind(*put, 1, key);
      std::visit([&](const auto& held) { Bind(*put, 2, held); }, value);
      Run(*put);
    }
    for (const std::string& key : keys) {
      if (values.contains(key)) continue;
      Bind(*erase, 1, key);
      Run(*erase);
    }
    Execute(*database, "COMMIT");
  } catch (...) {
    sqlite3_exec(database.get(), "ROLLBACK", nullptr, nullptr, nullptr);
    throw;
  }
  lacksAll = false;
}

void PreferenceFile::Settle() {
  if (settled) return;
  const int status = FoldLogIn();
  if (status == SQLITE_FULL) return;  // the log itself has reached the disk
  Check(status, *database);
  Execute(*database, kBeginLog);
  settled = true;
  MakeCopy();
}

// Also true when the folder was moved or deleted.
bool PreferenceFile::HasMoved() const {
  int moved = 0;
  if (database) sqlite3_file_control(database.get(), nullptr, SQLITE_FCNTL_HAS_MOVED, &moved);
  return moved != 0;
}

void PreferenceFile::Begin() {
  if (!database || sqlite3_db_readonly(database.get(), nullptr) != 0) {
    fs::create_directories(fs::path(path).parent_path());
    database = Connect(path, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE);
  }
  Execute(*database, kSetUp);
  ReserveRoom();
  Execute(*database, kBeginLog);
  put = Prepare(*database, "INSERT OR REPLACE INTO preferences VALUES (?1, ?2)");
  erase = Prepare(*database, "DELETE FROM preferences WHERE key = ?1");
}

// What has been reserved is kept, but a nearly full disk has no more to spare.
void PreferenceFile::ReserveRoom() {
  std::error_code ignored;
  const bool isReserved = fs::file_size(path, ignored) >= kReservedBytes;
  if (!isReserved && fs::space(fs::path(path).parent_path(), ignored).available < 8 * kReservedBytes) return;
  for (const int part : {SQLITE_FCNTL_FILE_POINTER, SQLITE_FCNTL_JOURNAL_POINTER}) {
    sqlite3_file* file = nullptr;
    int unit = kReservedBytes;  // in which it grows, and never shrinks below one
    std::int64_t size = kReservedBytes;
    sqlite3_file_control(database.get(), nullptr, part, &file);
    file->pMethods->xFileControl(file, SQLITE_FCNTL_CHUNK_SIZE, &unit);
    file->pMethods->xFileControl(file, SQLITE_FCNTL_SIZE_HINT, &size);
  }
}

void PreferenceFile::Close() {
  put = nullptr;
  erase = nullptr;
  database = nullptr;
}

int PreferenceFile::FoldLogIn() {
  return sqlite3_wal_checkpoint_v2(database.get(), nullptr, SQLITE_CHECKPOINT_RESTART, nullptr, nullptr);
}

// Without a wait for the disk: the old copy stays until the new one is complete.
void PreferenceFile::MakeCopy() {
  sqlite3_int64 size = 0;
  const std::unique_ptr<unsigned char, void (*)(void*)> bytes(sqlite3_serialize(database.get(), "main", &size, 0),
                                                              sqlite3_free);
  if (!bytes) return;
  const std::string copy = path + kCopySuffix;
  const std::string growing = copy + "-new";
  std::ofstream file(growing, std::ios::binary);
  file.write(reinterpret_cast<const char*>(bytes.get()), size);
  file.close();
  std::error_code ignored;
  if (file) {
    fs::rename(growing, copy, ignored);
  } else {
    fs::remove(growing, ignored);
  }
}

PreferenceFile::Database PreferenceFile::Connect(const std::string& file, int flags, const char* system) {
  sqlite3* opened = nullptr;
  const int status = sqlite3_open_v2(file.c_str(), &opened, flags, system);
  Database database(opened);
  Check(status, *opened);
  // Closing must leave a damaged file and its log as they were found.
  Check(sqlite3_db_config(opened, SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, nullptr), *opened);
  Execute(*opened, "PRAGMA locking_mode = EXCLUSIVE");
  return database;
}

// Without a lock, which a file that can't be written wouldn't give. A log is read too, but wouldn't be begun.
PreferenceFile::Database PreferenceFile::View(const std::string& file) {
  if (IsThere(file + kLogSuffix)) return Connect(file, SQLITE_OPEN_READONLY, "unix-none");
  const std::string escaped = Replace(Replace(Replace(file, "%", "%25"), "?", "%3f"), "#", "%23");
  return Connect(Format("file:{0}?immutable=1", escaped), SQLITE_OPEN_READONLY | SQLITE_OPEN_URI);
}

// Adds what `values` lacks. Reads from both ends, as what lies beyond a damaged page can't be reached, and says whether
// there was none.
bool PreferenceFile::Collect(sqlite3& database, PreferenceValues& values) {
  for (const char* sql :
       {"SELECT key, value FROM preferences", "SELECT key, value FROM preferences ORDER BY key DESC"}) {
    try {
      const Statement rows = Prepare(database, sql);
      while (Step(*rows)) values.emplace(TextOf(rows.get(), 0), ValueOf(rows.get(), 1));
      return true;
    } catch (const DatabaseError& error) {
      if (error.code == SQLITE_ERROR) return true;  // a new file, without a table
      if (!error.IsDamage()) throw;
    }
  }
  return false;
}

PreferenceFile::Statement PreferenceFile::Prepare(sqlite3& database, const char* sql) {
  sqlite3_stmt* statement = nullptr;
  Check(sqlite3_prepare_v2(&database, sql, -1, &statement, nullptr), database);
  return Statement(statement);
}

void PreferenceFile::Closer::operator()(sqlite3* database) const { sqlite3_close(database); }
void PreferenceFile::Closer::operator()(sqlite3_stmt* statement) const { sqlite3_finalize(statement); }
