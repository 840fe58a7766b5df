#include "game/data/SaveManager.h"

#include <algorithm>

#include "engine/base/Device.h"
#include "engine/base/Log.h"
#include "engine/storage/Preferences.h"
#include "game/data/BuildSettings.h"
#include "game/data/EncryptUtil.h"

namespace {

constexpr std::string_view kDeviceKey = "UID";
constexpr const char* kDamagedSuffix = "_bad";

}  // namespace

void SaveManager::Load() {
  for (ISaveAble* owner : savesPool) {
    const std::string_view name = owner->RecordName();
    loadedRecords.push_back(name);  // first, so that the owner can save its defaults
    // An owner that fails half way must not save that half over the record.
    if (!Guarded(Format("Loading {0}", name), [owner] { LoadRecord(*owner); })) std::erase(loadedRecords, name);
  }
}

void SaveManager::LoadRecord(ISaveAble& owner) {
  const std::string key = Encrypt(owner.RecordName());
  const std::string stored = Prefs().GetString(key);
  const std::optional<std::string> json = stored.empty() ? "" : Decrypt(stored);
  const bool firstRun = json == "";
  if (!firstRun) {
    if (json && owner.LoadJson(*json)) return;
    Prefs().SetString(key + kDamagedSuffix, stored);
    Prefs().Flush();
    Log::Error("The saved record {0} can't be read. A copy is kept, and its owner starts anew", owner.RecordName());
  }
  owner.LoadNothing();
}

void SaveManager::Save(const ISaveAble& owner) {
  const std::string_view name = owner.RecordName();
  if (std::ranges::find(loadedRecords, name) == loadedRecords.end()) {
    Log::Error("{0} is not saved, because it has not been loaded", name);
    return;
  }
  Prefs().SetString(Encrypt(name), Encrypt(owner.SaveJson()));
  Prefs().Flush();
}

std::string SaveManager::GetKey() {
  if (!Prefs().HasKey(kDeviceKey)) Prefs().SetString(kDeviceKey, Device::Current().UniqueId());
  return Prefs().GetString(kDeviceKey).append(BuildSettings::kSaveKeySuffix);
}

std::string SaveManager::Encrypt(std::string_view text) { return EncryptUtil::Encrypt(text, GetKey()); }

std::optional<std::string> SaveManager::Decrypt(std::string_view base64) {
  return EncryptUtil::Decrypt(base64, GetKey());
}
