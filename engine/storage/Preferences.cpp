/*
 * Keeps all values in memory and stores what has changed in one go. Set and DeleteKey first let
 * NoteChange keep the old value, then alter the map. Flush only raises a flag; CommitFlushed does
 * the writing and then clears notes and flag. A failed write leaves both as they are, so the next
 * call tries again with everything changed by then.
 */
#include "engine/storage/Preferences.h"

#include "engine/base/Log.h"
#include "engine/storage/PreferenceFile.h"

namespace {

template <class T>
const T* Find(const PreferenceValues& values, std::string_view key) {
  const auto entry = values.find(key);
  return entry == values.end() ? nullptr : std::get_if<T>(&entry->second);
}

}  // namespace

Preferences::Preferences(const std::string& folder) {
  if (folder.empty()) return;
  file = std::make_unique<PreferenceFile>(folder);
  values = file->Read();
  // Shows at once whether anything can be written. The copy stays until the records have been read.
  Flush();
  CommitFlushed();
}

Preferences::~Preferences() { CommitAll(); }

bool Preferences::WasDamaged() const { return file && file->WasDamaged(); }

std::string Preferences::GetEarlierString(std::string_view key) const {
  const PreferenceValues earlier = file ? file->ReadCopy() : PreferenceValues();
  const std::string* value = Find<std::string>(earlier, key);
  return value ? *value : "";
}

int Preferences::GetInt(std::string_view key, int fallback) const {
  const int* value = Find<int>(values, key);
  return value ? *value : fallback;
}

float Preferences::GetFloat(std::string_view key, float fallback) const {
  const float* value = Find<float>(values, key);
  return value ? *value : fallback;
}

std::string Preferences::GetString(std::string_view key, std::string_view fallback) const {
  const std::string* value = Find<std::string>(values, key);
  return value ? *value : std::string(fallback);
}

void Preferences::Set(std::string_view key, PreferenceValue value) {
  const auto entry = values.find(key);
  // An int 1 and a float 1 count as different, since the variant compares the held type too.
  if (entry != values.end() && entry->second == value) return;
  NoteChange(key);
  values.insert_or_assign(std::string(key), std::move(value));
}

void Preferences::DeleteKey(std::string_view key) {
  const auto entry = values.find(key);
  if (entry == values.end()) return;
  NoteChange(key);
  values.erase(entry);
}

void Preferences::NoteChange(std::string_view key) {
  // Only the first change since a commit counts: when 5 becomes 7 and then 9, `replaced` keeps 5.
  // A new key leaves no entry there, so Committed omits it.
  if (!changed.emplace(key).second) return;
  if (const auto entry = values.find(key); entry != values.end()) replaced.insert(*entry);
}

PreferenceValues Preferences::Committed() const {
  PreferenceValues committed = replaced;
  for (const auto& entry : values) {
    if (!changed.contains(entry.first)) committed.insert(entry);
  }
  return committed;
}

bool Preferences::CommitFlushed() {
  // With nothing to write, an earlier failure to settle still counts.
  if (!flushed) return !IsFailing();
  if (!Attempt(refused, [this] { file->Write(changed, values); })) return false;
  changed.clear();
  replaced.clear();
  flushed = false;
  return true;
}

bool Preferences::CommitAll() {
  Flush();
  return CommitFlushed() && Attempt(unsettled, [this] { file->Settle(); });
}

bool Preferences::Attempt(bool& failed, const std::function<void()>& store) {
  try {
    // Without a file the store counts as done, so the notes are cleared and Committed works there
    // too.
    if (file) store();
    failed = false;
  } catch (const std::exception& error) {
    // Logged only when success turns into failure; otherwise a full disk would add a line with
    // every frame.
    if (!std::exchange(failed, true)) Log::Error("The preferences can't be saved: {0}", error.what());
  }
  return !failed;
}
