#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/TSingleton.h"
#include "game/data/ISaveAble.h"
#include "game/progression/IRewardKind.h"
#include "game/progression/ItemType.h"
#include "game/progression/weapons/WeaponProperty.h"

class SceneObject;
struct PlayerRoleEntity;

enum class RoleBuffType { clipSize, stability, reloadTime, inCome };

// What a lead role adds to a stat of the weapon, or in per cent to the reward.
struct RoleBuff {
  RoleBuffType type = RoleBuffType::clipSize;
  float count = 0;
};

struct Role {
  std::string id;
  bool unlock = false;

  DESCRIBE(Role, (), id, unlock)
};

// The saved record of `PlayerRoleMgr`.
struct PlayerRoleData {
  std::vector<Role> datalist;
  std::string curPlayerId;

  DESCRIBE(PlayerRoleData, (), datalist, curPlayerId)
};

// The lead roles: which of them the player owns, and the one he plays.
class PlayerRoleMgr : public TSingleton<PlayerRoleMgr>, public SaveAble<PlayerRoleData>, public IRewardKind {
 public:
  enum class Select { No, Yes };

  std::string curPlayerId;     // changed by `SetlectId`
  std::string selectPlayerId;  // the one in front on the menus' stage

  void OnCreate() override;
  PlayerRoleData Save() const override;
  void Load(std::optional<PlayerRoleData> stored) override;

  bool CheckRoleUnlock(const std::string& id) const;
  // Does nothing for an unknown id.
  void RoleUnlock(const std::string& id, Select select);
  // Makes the role the current one, and its country the player's.
  void SetlectId(const std::string& id);
  // Puts the role on show; one that the player owns becomes the current one too.
  void SelectShowID(const std::string& id);
  std::optional<RoleBuff> GetCurRoleBuff() const;
  // By which the lead raises what a mission pays.
  float IncomePerCent() const;
  // A weapon's stats in this role's hands.
  WeaponProperty WithBuff(WeaponProperty stats) const;
  // The cut-scene that shows this role arriving in this scene; empty when there is none.
  static std::string GetRoleCGId(std::string_view roleId, std::string_view scene);

  // Opens the popup that presents a role which the player has just got.
  static void ShowObtained(const std::string& id, std::function<void()> closeAction);

  // How often the choice of leads has been opened on this device.
  static int RolePanelCount();
  static void SetRolePanelCount(int count);

  // ---- Look-ups. An unknown id is logged, and reads as a free role without texts, picture or model.

  static std::string GetRoleName(const std::string& id);
  static std::string GetRoleBuffTranslate(const std::string& id);  // empty without a buff
  static const std::string& GetRolePathImage(const std::string& id);
  static int GetPrice(const std::string& id);
  static ItemType GetType(const std::string& id);  // what the price is in; `None` for a free role
  // The template of the role's figure. Null also while its bundle is not loaded.
  static SceneObject* GetPlayerRole(const std::string& id);
  const PlayerRoleEntity* GetCurPlayerRoleEntity() const;

  bool Grant(const GetRewardItem& reward) override;

 private:
  std::vector<Role> roleDatalist;
};
