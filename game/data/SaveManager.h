#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/TSingleton.h"
#include "game/data/ISaveAble.h"

// Keeps each owner's record as one preference: the record's name is the key, its JSON the value, both enciphered.
// Entries whose owners are not registered are never touched.
class SaveManager : public TSingleton<SaveManager> {
 public:
  // The owners, in the order in which they load. They must outlive the calls of Load and SaveAll.
  void Init(std::vector<ISaveAble*> owners) { savesPool = std::move(owners); }

  // Gives each owner its record. One that can't be read is kept under its key + "_bad", and its owner gets none.
  void Load();
  // Whether a record or the whole file was lost, in this run or an earlier one, and the player has not been told.
  static bool HasUntoldLoss();
  static void NoteLossTold();

  // Stores the owner's record with this frame. Refused with an error while the owner has not loaded, because its
  // empty state would replace the player's progress.
  void Save(const ISaveAble& owner);
  // Of all owners that have loaded.
  void SaveAll();

  // The cipher's key text: this installation's "UID" preference, made on first use, and the build's suffix.
  static std::string GetKey();
  static std::string Encrypt(std::string_view text);
  static std::optional<std::string> Decrypt(std::string_view base64);

 private:
  void MendDeviceId() const;
  bool HasLoaded(const ISaveAble& owner) const;
  static void LoadRecord(ISaveAble& owner);

  std::vector<ISaveAble*> savesPool;
  std::vector<std::string_view> loadedRecords;
};
