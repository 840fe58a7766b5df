/*
 * Loads and stores the owners' records as enciphered preferences, and salvages what it can when
 * one is unreadable. Init must name the owners before Load, and Load must reach an owner before
 * Save accepts it; loadedRecords holds that permission. Keys and values both depend on the stored
 * device id, so the id is mended before the first record is looked up. A loss is noted as a
 * preference and stays there until NoteLossTold.
 */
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
constexpr std::string_view kLossKey = "UntoldLoss";

std::string KeyTextOf(std::string deviceId) { return deviceId.append(BuildSettings::kSaveKeySuffix); }

// Whatever its type.
void KeepCopyOf(std::string_view key) {
  const std::string copy = std::string(key) + kDamagedSuffix;
  const auto stored = Prefs().All().find(key);
  if (stored != Prefs().All().end()) Prefs().Set(copy, stored->second);
  Prefs().Flush();
}

}  // namespace

void SaveManager::Load() {
  if (Prefs().WasDamaged()) Prefs().SetInt(kLossKey, 1);
  MendDeviceId();
  for (ISaveAble* owner : savesPool) {
    const std::string_view name = owner->RecordName();
    loadedRecords.push_back(name);  // first, so that the owner can save its defaults
    // An owner that fails half way must not save that half over the record.
    if (!Guarded(Format("Loading {0}", name), [owner] { LoadRecord(*owner); })) std::erase(loadedRecords, name);
  }
}

// Under a damaged id every record has another key, and all progress would seem to be gone.
void SaveManager::MendDeviceId() const {
  // One record found under a key text is enough. The search works because equal names encipher to
  // equal keys.
  const auto findsRecords = [this](const std::string& keyText) {
    return std::ranges::any_of(savesPool, [&](const ISaveAble* owner) {
      return Prefs().HasKey(EncryptUtil::Encrypt(owner->RecordName(), keyText));
    });
  };
  const std::string ownId = Device::Current().UniqueId();
  // The id is replaced only if the stored one finds nothing and the device's own finds something.
  // On a first run neither does, and the id stays.
  if (findsRecords(GetKey()) || !findsRecords(KeyTextOf(ownId))) return;
  Log::Error("The stored id finds no progress, but the device's own does: that is used again");
  KeepCopyOf(kDeviceKey);
  Prefs().SetString(kDeviceKey, ownId);
}

bool SaveManager::HasUntoldLoss() { return Prefs().HasKey(kLossKey); }

void SaveManager::NoteLossTold() {
  Prefs().DeleteKey(kLossKey);
  Prefs().Flush();
}

void SaveManager::LoadRecord(ISaveAble& owner) {
  const std::string key = Encrypt(owner.RecordName());
  // An entry that isn't a text must not pass for a first run, so it reads as "no text" and not as
  // empty.
  const std::string stored = Prefs().GetString(key, Prefs().HasKey(key) ? "no text" : "");
  const std::optional<std::string> json = stored.empty() ? "" : Decrypt(stored);
  // Empty means that nothing is stored; none means stored but undecipherable, which goes on to the
  // rescue below.
  const bool firstRun = json == "";
  if (!firstRun) {
    if (json && owner.LoadJson(*json)) return;
    KeepCopyOf(key);
    Prefs().SetInt(kLossKey, 1);
    const std::string earlier = Prefs().GetEarlierString(key);
    const std::optional<std::string> earlierJson = Decrypt(earlier);
    // The order matters: LoadJson can change the owner, so it comes last, and never gets the text
    // that has just failed.
    const bool isBack = earlier != stored && earlierJson && owner.LoadJson(*earlierJson);
    // Else an owner who saves nothing would lose it anew at every start.
    isBack ? Prefs().SetString(key, earlier) : Prefs().DeleteKey(key);
    Log::Error("The saved record {0} can't be read. A copy is kept, and its owner starts {1}", owner.RecordName(),
               isBack ? "from an earlier one" : "anew");
    if (isBack) return;
  }
  owner.LoadNothing();
}

void SaveManager::Save(const ISaveAble& owner) {
  const std::string_view name = owner.RecordName();
  if (!HasLoaded(owner)) {
    Log::Error("{0} is not saved, because it has not been loaded", name);
    return;
  }
  Prefs().SetString(Encrypt(name), Encrypt(owner.SaveJson()));
  Prefs().Flush();
}

void SaveManager::SaveAll() {
  for (const ISaveAble* owner : savesPool) {
    // Asked here first, so that owners still unloaded are passed over without the error that Save
    // would log.
    if (HasLoaded(*owner)) Save(*owner);
  }
}

bool SaveManager::HasLoaded(const ISaveAble& owner) const {
  return std::ranges::count(loadedRecords, owner.RecordName()) > 0;
}

std::string SaveManager::GetKey() {
  // Once stored, the id is used even if the device later reports another, so the keys of old
  // records stay the same.
  if (!Prefs().HasKey(kDeviceKey)) Prefs().SetString(kDeviceKey, Device::Current().UniqueId());
  return KeyTextOf(Prefs().GetString(kDeviceKey));
}

std::string SaveManager::Encrypt(std::string_view text) { return EncryptUtil::Encrypt(text, GetKey()); }

std::optional<std::string> SaveManager::Decrypt(std::string_view base64) {
  return EncryptUtil::Decrypt(base64, GetKey());
}
