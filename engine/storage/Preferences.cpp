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
  try {
    file = PreferenceFile::Open(folder, values);
  } catch (const std::exception& error) {
    Log::Error("The preferences in {0} can't be opened, so this run saves nothing: {1}", folder, error.what());
    failing = true;
  }
}

Preferences::~Preferences() { CommitAll(); }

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
  if (entry != values.end() && entry->second == value) return;
  values.insert_or_assign(std::string(key), std::move(value));
  changed.emplace(key);
}

void Preferences::DeleteKey(std::string_view key) {
  const auto entry = values.find(key);
  if (entry == values.end()) return;
  changed.emplace(key);
  values.erase(entry);
}

bool Preferences::CommitFlushed() {
  if (!flushed || !file) return !failing;
  try {
    if (!changed.empty()) file->Write(changed, values);
  } catch (const std::exception& error) {
    if (!failing) Log::Error("The preferences can't be saved: {0}", error.what());
    failing = true;
    return false;
  }
  changed.clear();
  flushed = false;
  failing = false;
  return true;
}

bool Preferences::CommitAll() {
  Flush();
  return CommitFlushed() && (!file || file->Settle());
}
