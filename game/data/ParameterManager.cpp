/*
 * Fills in dossiers from a Role row, drawing at random what the row's flags leave open.
 * GetRoleRandomData and GetRandomNpcEntity both hand a copy of the row to DrawOpenFields, but
 * differ in what they do with fields that have no flag. The lists drawn from are the manager's
 * public members, which are only read here.
 */
#include "game/data/ParameterManager.h"

#include <algorithm>

#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "game/data/rows/RoleEntity.h"
#include "game/ui/FairyUIManager.h"

namespace {

// The places of the flags in a Role row's `range`.
enum Field : size_t { kName, kIdentity, kGroup, kBank, kFieldCount };

constexpr int kHeadsPerNpc = 2;
constexpr int kBankNumbers = 100'000;

template <class T>
T AnyOf(const std::vector<T>& list) {
  // An empty list gives an empty value, since there is no index to draw.
  return list.empty() ? T() : list[Random().Index(list.size())];
}

std::string AnyButLast(const std::vector<std::string>& names) {
  return names.empty() ? "" : names[Random().Index(names.size() - 1)];
}

}  // namespace

RoleData ParameterManager::GetRoleRandomData(const RoleEntity& role, std::string_view npcId) const {
  RoleData dossier;
  dossier.colorType = role.colorType;
  dossier.headUrl = role.headUrl;
  if (role.headUrl.empty()) {
    dossier.headUrl = Format("NpcHeadImage/{0}_{1}", npcId, Random().Range(1, kHeadsPerNpc + 1));
  }

  RoleEntity drawn = role;
  // With a `range` of "1|0" there are 2 flags: the name stays the row's, the identity is drawn,
  // and group and bank number stay empty in the dossier, because 2 is not above their places.
  const size_t fields = DrawOpenFields(drawn);
  if (fields > kName) dossier.name = drawn.name;
  if (fields > kIdentity) dossier.identity = drawn.identity;
  if (fields > kGroup) dossier.group = drawn.organization;
  if (fields > kBank) dossier.bankNum = drawn.Bank;
  return dossier;
}

RoleEntity ParameterManager::GetRandomNpcEntity(const RoleEntity& role,
                                                const std::vector<std::string>& headUrls) const {
  RoleEntity drawn = role;
  if (drawn.headUrl.empty()) drawn.headUrl = AnyOf(headUrls);
  // The count is ignored, so fields without a flag keep the row's own values.
  DrawOpenFields(drawn);
  return drawn;
}

size_t ParameterManager::DrawOpenFields(RoleEntity& role) const {
  // Without a "0" nothing is open: the row stays as it is and counts as fully flagged, even if
  // `range` is empty.
  if (!Contains(role.range, "0")) return kFieldCount;

  const std::vector<std::string_view> flags = SplitViews(role.range, '|');
  const auto isOpen = [&](Field field) { return field < flags.size() && ParseInt(flags[field]) == 0; };
  // Drawn once for both fields, so that an open identity and an open group belong together.
  const NpcRoleIdentity pair = GetRandomIdEntity();
  if (isOpen(kName)) {
    role.name = GetRandomName() + "·";
    role.name += GetRandomsurname();
  }
  if (isOpen(kIdentity)) role.identity = pair.identity;
  if (isOpen(kGroup)) role.organization = pair.group;
  if (kBank < flags.size()) role.Bank = std::to_string(GetRandomMoney());  // whatever its flag says
  return flags.size();
}

std::string ParameterManager::GetWeaponUrl(NpcWeaponUrlType type) const {
  const auto entry = std::ranges::find(datas, type, &NpcWeaponUrlData::type);
  return entry == datas.end() ? "" : entry->url;
}

std::string ParameterManager::GetExtraTaskTrans(ExtraTaskType type) const {
  const auto entry = std::ranges::find(ExtraTaskList, type, &ExtraTaskTrans::type);
  return entry == ExtraTaskList.end() ? "" : FairyUIManager::GetLanguageStr(entry->key);
}

NpcRoleIdentity ParameterManager::GetRandomIdEntity() const { return AnyOf(npcRoleIdentities); }
std::string ParameterManager::GetRandomName() const { return AnyButLast(NpcNames); }
std::string ParameterManager::GetRandomsurname() const { return AnyButLast(NpcSurnames); }
int ParameterManager::GetRandomMoney() const { return Random().Range(0, kBankNumbers); }
