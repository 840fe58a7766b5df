#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/scene/TSingleton.h"
#include "game/data/ISaveAble.h"
#include "game/mission/Requirements.h"
#include "game/player/WeaponClassify.h"
#include "game/player/WeaponData.h"
#include "game/progression/IRewardKind.h"

// The catalogue of weapons, which of them the player owns, and the one he carries.
class WeaponManager : public TSingleton<WeaponManager>, public SaveAble<WeaponDatas>, public IRewardKind {
 public:
  using ComponentCategory = ::ComponentCategory;
  using WeaponData = ::WeaponData;
  using WeaponProperty = ::WeaponProperty;

  // The weapon that the player carries; `SelectWeapon` changes all three.
  std::string curWeaponID;
  std::shared_ptr<WeaponData> curWeaponData;
  WeaponClassify curClassify = WeaponClassify::Sniper;
  std::vector<std::string> weaponBundleList;

  void OnCreate() override;
  WeaponDatas Save() const override;
  void Load(std::optional<WeaponDatas> stored) override;
  void Init();

  // Null for an id that the table lacks; such an id can be neither selected nor unlocked.
  std::shared_ptr<WeaponData> GetWeaponData(const std::string& id) const;
  std::string GetWeaponName(const std::string& id) const;
  void SelectWeapon(const std::string& id);
  bool CheckWeaponUnlock(const std::string& id) const;
  void UnlockWeapon(const std::string& id);

  // The requirements from which the current weapon is excused.
  RequirementExemptions GetFreeCheck() const;
  // Whether the player owns, or can pay for, a weapon of that chapter and type.
  bool ReturnWeaponByChapter(int chapter, WeaponType type) const;
  // Whether he can pay for the next level of a part that mends the most pressing of the failed checks.
  bool CheckCurrCanUpgradeWeapon(const RequirementChecks& levelCheck, const MissionEntity& mission) const;

  bool Grant(const GetRewardItem& reward) override;
  std::optional<RewardConversion> ConversionIfOwned(const std::string& id) override;

 private:
  OrderedMap<std::string, std::shared_ptr<UpgradeData>> upgradeDataPool;
  OrderedMap<std::string, std::shared_ptr<WeaponData>> weaponDataPool;
  std::string pushWeaponID;
  std::string pushUpdatetime;
};
