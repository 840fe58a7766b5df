#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/TSingleton.h"
#include "game/data/ExtraTaskType.h"
#include "game/data/NpcWeaponUrlType.h"
#include "game/data/RoleData.h"

struct RoleEntity;

struct NpcWeaponUrlData {
  NpcWeaponUrlType type{};
  std::string url;

  DESCRIBE(NpcWeaponUrlData, (), type, url)
};

struct NpcRoleIdentity {
  std::string identity;
  std::string group;

  DESCRIBE(NpcRoleIdentity, (), identity, group)
};

struct ExtraTaskTrans {
  ExtraTaskType type{};
  std::string key;  // a text id

  DESCRIBE(ExtraTaskTrans, (), type, key)
};

// Builds dossiers from the Role table and from the lists in content/managers/ParameterManager.xml.
class ParameterManager : public TSingleton<ParameterManager> {
 public:
  std::vector<NpcWeaponUrlData> datas;
  std::vector<std::string> NpcSurnames;
  std::vector<std::string> NpcNames;
  std::vector<NpcRoleIdentity> npcRoleIdentities;
  std::vector<ExtraTaskTrans> ExtraTaskList;

  // A new dossier at every call. `npcId` names the head picture of a row that has none.
  RoleData GetRoleRandomData(const RoleEntity& role, std::string_view npcId) const;
  // A copy of the row with what its flags leave open drawn, and one of `headUrls` if it has no picture.
  RoleEntity GetRandomNpcEntity(const RoleEntity& role, const std::vector<std::string>& headUrls) const;

  // Where a list is empty or has no such entry, these give empty texts.
  std::string GetWeaponUrl(NpcWeaponUrlType type) const;
  std::string GetExtraTaskTrans(ExtraTaskType type) const;
  NpcRoleIdentity GetRandomIdEntity() const;
  std::string GetRandomName() const;     // never the last of several
  std::string GetRandomsurname() const;  // likewise
  int GetRandomMoney() const;

 private:
  // Draws into `role` what its flags leave open, and says how many flags there are.
  size_t DrawOpenFields(RoleEntity& role) const;

  DESCRIBE(ParameterManager, (Component), datas, NpcSurnames, NpcNames, npcRoleIdentities, ExtraTaskList)
};
