/*
 * Keeps which lead roles are owned and which one is played, and applies that role's buff. `Load`
 * brings the saved list in line with the role table; after that `RoleUnlock` changes ownership and
 * `SetlectId` the current role, each saving before it notifies. Role rewards arrive from
 * `ItemManager` through `Grant`, for which `OnCreate` registers this object. The static look-ups
 * read the table by id through `RoleRow`.
 */
#include "game/progression/PlayerRoleMgr.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/scene/Template.h"
#include "game/core/GameManager.h"
#include "game/core/notifications/ChangeNameOrCountry.h"
#include "game/core/notifications/RoleUnlock.h"
#include "game/data/BundledTemplate.h"
#include "game/data/ConfigManager.h"
#include "game/data/SaveManager.h"
#include "game/data/rows/CountryEntity.h"
#include "game/data/rows/PlayerRoleEntity.h"
#include "game/progression/ItemManager.h"
#include "game/sdk/QZSDKManager.h"
#include "game/sdk/UPlayerUtils.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/GetLeadPanel.h"
#include "game/ui/records/GetLeadPanelBase.h"

namespace {

// The cut-scene ids of one role: `district1` serves the CJ_01 scenes, `district2` the CJ_02 ones.
struct RoleCutScenes {
  std::string_view role;
  std::string_view district1;
  std::string_view district2;
};

constexpr RoleCutScenes kRoleCutScenes[] = {
    {"1", "1008", "1003"}, {"2", "1009", "1004"}, {"3", "1010", "1005"}, {"4", "1011", "1006"}, {"5", "1012", "1007"},
};

constexpr std::string_view kRolePanelCountKey = "RolePanelCount";

// The blank row is static, so the reference stays good after the call; `GetRolePathImage` passes a
// reference into it on to its caller.
const PlayerRoleEntity& RoleRow(const std::string& id) {
  static const PlayerRoleEntity kNobody;
  const PlayerRoleEntity* const row = ConfigManager::Instance().GetPlayerRoleEntity(id);
  if (!row) Log::Error("There is no role {0}", id);
  return row ? *row : kNobody;
}

}  // namespace

void PlayerRoleMgr::OnCreate() { ItemManager::Instance().RegisterRewardKind(GetRewardType::Role, this); }

PlayerRoleData PlayerRoleMgr::Save() const { return {roleDatalist, curPlayerId}; }

void PlayerRoleMgr::Load(std::optional<PlayerRoleData> stored) {
  if (stored) {
    roleDatalist = std::move(stored->datalist);
    curPlayerId = std::move(stored->curPlayerId);
  }
  // Also roles that joined the table after the record was made: they could be paid for, but never owned.
  for (const PlayerRoleEntity& row : ConfigManager::Instance().lstPlayerRoleEntity) {
    // New entries start locked. Entries whose role has left the table are kept.
    if (std::ranges::find(roleDatalist, row.id, &Role::id) == roleDatalist.end()) roleDatalist.push_back({row.id});
  }
  // On a first run, and when the chosen one has left the table or his id is damaged: one whom he has, or the first.
  const auto& rows = ConfigManager::Instance().lstPlayerRoleEntity;
  // An empty table is left out because the fallback below needs a first row to point at.
  if (!GetCurPlayerRoleEntity() && !rows.empty()) {
    const auto owned = std::ranges::find_if(rows, [this](const auto& row) { return CheckRoleUnlock(row.id); });
    curPlayerId = (owned == rows.end() ? rows.begin() : owned)->id;
    // The search cannot miss, as the loop above gave every row an entry. Unlocking matters when
    // nobody was owned and the first row was taken; an owned role is unchanged by it.
    std::ranges::find(roleDatalist, curPlayerId, &Role::id)->unlock = true;
    SaveManager::Instance().Save(*this);
  }
  selectPlayerId = curPlayerId;
}

// An id without an entry counts as locked.
bool PlayerRoleMgr::CheckRoleUnlock(const std::string& id) const {
  const auto role = std::ranges::find(roleDatalist, id, &Role::id);
  return role != roleDatalist.end() && role->unlock;
}

void PlayerRoleMgr::RoleUnlock(const std::string& id, Select select) {
  const auto role = std::ranges::find(roleDatalist, id, &Role::id);
  if (role == roleDatalist.end()) return;
  role->unlock = true;
  SaveManager::Instance().Save(*this);
  if (select == Select::Yes) SetlectId(id);
  // Raised last, so that listeners find both the ownership and any new current role in place.
  EngineNotifications::RaiseRoleUnlockAction();
}

// Does not check ownership: `RoleUnlock` and `SelectShowID` have settled it before they call.
// `selectPlayerId` is not touched here.
void PlayerRoleMgr::SetlectId(const std::string& id) {
  if (id == curPlayerId) return;
  curPlayerId = id;
  SaveManager::Instance().Save(*this);
  const auto& countries = ConfigManager::Instance().lstCountryEntity;
  const auto country = std::ranges::find(countries, id, &CountryEntity::role_id);
  // The first country that names this role is taken. Without one the country stays as it is, yet
  // the notification still goes out.
  if (country != countries.end()) GameManager::Instance().SetCountryId(ParseInt(country->id));
  EngineNotifications::RaiseChangeNameOrCountry();
}

void PlayerRoleMgr::SelectShowID(const std::string& id) {
  if (id == selectPlayerId) return;
  selectPlayerId = id;
  // A locked role is only put on show; the current one remains.
  if (id != curPlayerId && CheckRoleUnlock(id)) SetlectId(id);
}

std::optional<RoleBuff> PlayerRoleMgr::GetCurRoleBuff() const {
  const PlayerRoleEntity* row = GetCurPlayerRoleEntity();
  if (!row) return std::nullopt;
  // "1_5%" becomes "1" and "5", which is stability with 5. The first number is the position in
  // `RoleBuffType`, so reordering that enum would change the meaning of the table. Text that does
  // not split into exactly two fields means no buff.
  const auto fields = Split(Replace(row->buff, "%", ""), '_');  // "1_5%"
  if (fields.size() != 2) return std::nullopt;
  return RoleBuff{static_cast<RoleBuffType>(ParseInt(fields[0])), ParseFloat(fields[1])};
}

// Gives whole per cent, not a fraction: a buff of "3_10%" returns 10. Any other buff type returns
// 0.
float PlayerRoleMgr::IncomePerCent() const {
  const std::optional<RoleBuff> buff = GetCurRoleBuff();
  return buff && buff->type == RoleBuffType::inCome ? buff->count : 0;
}

// Works on its own copy and changes at most one stat. The number is added as it stands, although
// the table writes it with a per cent sign: stability 40 with "1_5%" becomes 45. An income buff
// leaves the stats alone.
WeaponProperty PlayerRoleMgr::WithBuff(WeaponProperty stats) const {
  const std::optional<RoleBuff> buff = GetCurRoleBuff();
  if (!buff) return stats;
  if (buff->type == RoleBuffType::clipSize) stats.clipSize += buff->count;
  if (buff->type == RoleBuffType::stability) stats.stability += buff->count;
  if (buff->type == RoleBuffType::reloadTime) stats.reloadTime += buff->count;
  return stats;
}

std::string PlayerRoleMgr::GetRoleCGId(std::string_view roleId, std::string_view scene) {
  const auto* cutScenes = std::ranges::find(kRoleCutScenes, roleId, &RoleCutScenes::role);
  if (cutScenes == std::end(kRoleCutScenes)) return {};
  // Day and night share a cut-scene: role "2" gets "1009" in either CJ_01 scene and "1004" in
  // either CJ_02 scene.
  if (scene == "CJ_01_Sunny" || scene == "CJ_01_Night") return std::string(cutScenes->district1);
  if (scene == "CJ_02_Sunny" || scene == "CJ_02_Night") return std::string(cutScenes->district2);
  return {};
}

// Only presents the role; unlocking it is up to `RoleUnlock`.
void PlayerRoleMgr::ShowObtained(const std::string& id, std::function<void()> closeAction) {
  const auto obtained = std::make_shared<GetLeadPanelBase>();
  obtained->id = id;
  obtained->closeAction = std::move(closeAction);
  FairyUIManager::Instance().ShowPanelNew(PanelName::GetLeadPanel, obtained);
}

int PlayerRoleMgr::RolePanelCount() { return UPlayerUtils::GetInt(kRolePanelCountKey); }

// Takes the new total, not an increment. Only the totals 1 and 2 are also reported as guide steps.
void PlayerRoleMgr::SetRolePanelCount(int count) {
  UPlayerUtils::Save(kRolePanelCountKey, count);
  if (count == 1) QZSDKManager::Instance().GuideLogNew("6");
  if (count == 2) QZSDKManager::Instance().GuideLogNew("12");
}

std::string PlayerRoleMgr::GetRoleName(const std::string& id) {
  return FairyUIManager::GetLanguageStr(RoleRow(id).name);
}

// The text id comes from the role, not from the buff: id "3" reads "role03_buff". The buff column
// only decides whether there is a text.
std::string PlayerRoleMgr::GetRoleBuffTranslate(const std::string& id) {
  return RoleRow(id).buff.empty() ? "" : FairyUIManager::GetLanguageStr(Format("role0{0}_buff", ParseInt(id)));
}

const std::string& PlayerRoleMgr::GetRolePathImage(const std::string& id) { return RoleRow(id).rolePhoto; }

int PlayerRoleMgr::GetPrice(const std::string& id) { return ParseInt(RoleRow(id).price); }

ItemType PlayerRoleMgr::GetType(const std::string& id) { return ItemManager::GetItemType(RoleRow(id).lockType); }

SceneObject* PlayerRoleMgr::GetPlayerRole(const std::string& id) {
  const std::string& prefab = RoleRow(id).prefab;
  // Without a prefab name, as for an unknown id, nothing is requested from the bundle.
  return prefab.empty() ? nullptr : LoadBundledTemplate("Bundles/Player/", prefab);
}

const PlayerRoleEntity* PlayerRoleMgr::GetCurPlayerRoleEntity() const {
  return ConfigManager::Instance().GetPlayerRoleEntity(curPlayerId);
}

// `RoleUnlock` returns nothing and ignores unknown ids, so ownership is checked afterwards to
// learn whether it worked. False makes `ItemManager` log the reward and leave it out of the popup.
// A role won this way becomes the current one at once.
bool PlayerRoleMgr::Grant(const GetRewardItem& reward) {
  RoleUnlock(reward.id, Select::Yes);
  return CheckRoleUnlock(reward.id);
}
