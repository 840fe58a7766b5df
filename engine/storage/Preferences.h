#pragma once

#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <variant>

#include "engine/base/Service.h"

class PreferenceFile;

using PreferenceValue = std::variant<int, float, std::string>;
using PreferenceValues = std::map<std::string, PreferenceValue, std::less<>>;
using PreferenceKeys = std::set<std::string, std::less<>>;

// What the game keeps between runs: an int, a float or a text under each key.
//
// A value can be read as soon as it is set, and is stored by the next Flush. All flushes of a frame are one
// transaction, committed before that frame's picture is shown: whenever the process is killed, the player keeps all
// that he has seen, and never a purchase without its price.
class Preferences : public Service<Preferences> {
 public:
  // Without a folder nothing is stored. Where nothing can be written, all is read nevertheless, and stored as soon as
  // it can be. A damaged file is set aside under another name, and a new one begun with what could be read. Throws a
  // sentence for the player when another run has the folder, or when his progress is there but can't be read.
  explicit Preferences(const std::string& folder = "");
  ~Preferences();

  // A missing key, or one that holds another type, gives the fallback.
  int GetInt(std::string_view key, int fallback = 0) const;
  float GetFloat(std::string_view key, float fallback = 0) const;
  std::string GetString(std::string_view key, std::string_view fallback = "") const;
  bool HasKey(std::string_view key) const { return values.contains(key); }
  const PreferenceValues& All() const { return values; }
  // What the next run would find if this one were killed now; without a folder, what it would find if there were one.
  PreferenceValues Committed() const;

  void SetInt(std::string_view key, int value) { Set(key, value); }
  void SetFloat(std::string_view key, float value) { Set(key, value); }
  void SetString(std::string_view key, std::string_view value) { Set(key, std::string(value)); }
  void Set(std::string_view key, PreferenceValue value);
  void DeleteKey(std::string_view key);

  // Has everything that was changed stored with this frame.
  void Flush() { flushed = true; }

  // What has changed can't be stored at present.
  bool IsFailing() const { return refused || unsettled; }
  // This run has found the file damaged.
  bool WasDamaged() const;
  // What the key held some time ago, in case its value turns out to be damaged. Empty when that isn't known.
  std::string GetEarlierString(std::string_view key) const;

  // For the engine. Both say whether they succeeded; what could not be written is tried again with the next call.
  bool CommitFlushed();  // before each picture; does not wait for the disk
  bool CommitAll();      // on pause, quit and a change of scene; flushed or not, and waits until the disk has it

 private:
  void NoteChange(std::string_view key);
  bool Attempt(bool& failed, const std::function<void()>& store);

  PreferenceValues values;
  PreferenceKeys changed;     // since the last commit; those without a value were deleted
  PreferenceValues replaced;  // what the changed keys held at that commit
  bool flushed = false;
  bool refused = false;    // the last commit failed
  bool unsettled = false;  // the disk has refused to keep what was committed
  std::unique_ptr<PreferenceFile> file;
};

inline Preferences& Prefs() { return Preferences::Current(); }
