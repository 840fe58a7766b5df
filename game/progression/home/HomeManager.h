#pragma once

#include <array>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/TSingleton.h"
#include "game/data/ISaveAble.h"
#include "game/progression/IRewardKind.h"
#include "game/progression/home/EntrustLevel.h"
#include "game/progression/home/EntrustTask.h"
#include "game/progression/home/HomeData.h"
#include "game/progression/home/HomeItemType.h"

struct BlackMarketShopEntity;
struct HomeSkillEntity;

// The home base: its four currencies, the workbench with its skills, the black market and the errands. Market and
// errands begin a new day at the clock's signal. Every change is saved before anyone is told of it.
class HomeManager : public TSingleton<HomeManager>, public SaveAble<HomeData>, public IRewardKind {
 public:
  using Callback = std::function<void()>;

  static constexpr int kUnlimited = -1;
  static constexpr int kMarketRefreshPrice = 20;  // black coins

  // ---- Authored

  std::vector<EntrustTask> entrustTasks;
  std::vector<EntrustLevel> entrustLevels;
  std::vector<int> unlockEntrustPrices;  // diamonds, desk by desk
  std::vector<int> refreshTaskCosts;     // black coins, for each exchange of a day; the last holds for all later ones

  void OnCreate() override;
  HomeData Save() const override { return record; }
  void Load(std::optional<HomeData> stored) override;

  // ---- Currencies

  // -1 for a kind that is neither in the HomeItem table nor in the saved record; such a kind never changes.
  int GetItem(HomeItemType type) const;
  void SetItem(HomeItemType type, int amount);
  // A negative amount spends. The count stays between 0 and the kind's cap.
  void AddItem(HomeItemType type, int amount);
  // False when the name is no currency's.
  bool AddItem(std::string_view type, int count);
  void AddItem(std::string_view code);
  void AddBlackCoin() { AddItem("HomeItem_BlackCoin_10000"); }
  bool Cost(HomeItemType type, int num, const Callback& successCallback = {}, const Callback& failCallback = {});
  bool Grant(const GetRewardItem& reward) override { return AddItem(reward.id, reward.getCount); }
  static std::string GetHomeItemUrl(std::string_view type);

  // ---- Prices of upgrades: "HomeItem_Chip_4", "Item_Coin_5000". Any other kind has no icon and is never covered.

  std::optional<int> GetHeld(std::string_view code) const;
  bool EntrustLevelCanUp(std::string_view code) const;
  bool CanPay(const std::vector<std::string>& codes) const;
  void CostCurrUpgrade(std::string_view code);
  static std::string GetUpgradeUrl(std::string_view code);
  // "30/50"
  std::string GetUpgradeLevelShow(std::string_view code) const;

  // ---- The workbench and its skills (HomeManagerSkills.cpp)

  int workBenchLevel() const { return record.workBenchLevel; }
  bool WorkBenchIsMaxLevel() const;
  // The price of leaving the present level; empty at the last.
  std::vector<std::string> GetUpgradePriceList() const;
  // Charges nothing.
  void UpgradeWorkBenchLevel();
  float GetIncome() const;
  // The level of the workbench that brings the skill.
  static std::optional<int> GetUnlockLevel(HomeSkill skill);

  static std::optional<HomeSkill> GetHomeSkill(std::string_view type) { return EnumFromName<HomeSkill>(type); }
  bool CheckSkillUnlock(HomeSkill skill) const { return GetSkillData(skill).unlock; }
  void UnlockSkill(HomeSkill skill);
  // Charges nothing, and knows no maximum.
  void UpgradeLevel(HomeSkill skill);
  int GetSkillLevel(HomeSkill skill) const { return GetSkillData(skill).level; }
  static int GetSkillMaxLevel(HomeSkill skill);
  bool SkillLevelisMax(HomeSkill skill) const { return GetSkillLevel(skill) >= GetSkillMaxLevel(skill); }
  // Locked, for a skill that the record lacks.
  HomeSkillData GetSkillData(HomeSkill skill) const;
  // Those that are bought, or those that the workbench brings. A skill without a row is in neither list.
  std::vector<HomeSkillData> GetSkillList(bool extra) const;
  static const HomeSkillEntity* GetSkillEntityByid(std::string_view id);
  static bool CheckSkillIsExtra(std::string_view id);
  // The value of its level; that of the first while it is locked.
  std::string GetCurLevelData(HomeSkill skill) const;
  float GetSkillValue(HomeSkill skill) const;
  static std::string GetSkillName(HomeSkill skill);
  std::string GetSkillDesc(HomeSkill skill) const;

  struct SkillPrice {
    ItemType currency = ItemType::None;
    int amount = 0;
  };
  // The two prices of its next level, paid together; none while it is locked or at its maximum.
  std::optional<std::array<SkillPrice, 2>> GetNormalSkillPrice(HomeSkill skill) const;
  // Of an extra skill.
  static SkillPrice GetUnlockPrice(HomeSkill skill);

  // ---- The black market (HomeManagerMarket.cpp)

  int blackMartLevel() const { return record.blackMartLevel; }
  bool refreshShop() const { return record.refreshShop; }
  // The table counts its levels from 1.
  static std::vector<const BlackMarketShopEntity*> GetShopDataByLevel(int level);
  // The purchases that are left today, or `kUnlimited`.
  int GetShopBuyTime(const BlackMarketShopEntity& entity) const;
  bool CanBuyShopEntity(const BlackMarketShopEntity& entity) const;
  // These two follow the payment, in its frame.
  void BuyShopEntitySucessAction(const BlackMarketShopEntity& entity);
  void RefreshBlackShop();
  void BlackMartLevelUP();

  // ---- Errands (HomeManagerEntrust.cpp). An entry is known by its id: a copy will do, and one that is no longer
  // among the day's changes nothing.

  std::vector<const EntrustTask*> GetEntrustTask() const;
  std::vector<const EntrustTask*> GetEntrustOnTask() const;
  bool InTaskInventory(const EntrustTask& task) const;
  // Null, and logged, when it is not among the day's. Good until the next change.
  const EntrustTaskData* GetDataByTaskId(std::string_view id) const;

  // A task of that grade that is neither `id` nor among the day's; empty when there is none.
  std::string GetNewTaskId(int level, std::string_view id) const;
  int GetRefreshPrice() const;
  bool CanSwitchTask(const EntrustTask& task) const;
  // Follows the payment.
  void SwitchTask(const EntrustTask& task);

  std::vector<std::string> GetWeaponListByTask(const EntrustTask& task) const;
  // True for a weapon that is NOT away on an errand.
  bool CheckWeaponInWork(std::string_view id) const;
  static bool WeaponClassifyCheck(const std::string& weaponId, const EntrustTask& task);
  static bool WeaponDataCheck(const std::string& weaponId, ComponentCategory property, int needValue);
  void SetTaskDataWeapon(const EntrustTaskData& data, std::string weaponId);
  // Releases the weapon of an errand that was not started.
  void CloseTaskDataWeapon(const EntrustTaskData& data);

  // Asks for neither a desk nor a weapon.
  void SetTaskStart(const EntrustTask& task);
  static bool TaskIsComplete(const EntrustTaskData& data);
  // Claims the rewards, once.
  void TaskComplete(const EntrustTaskData& data);
  // An errand of an earlier day is gone; one of today is available again.
  void CancelTaskData(const EntrustTaskData& data);
  // Finishes all that are running.
  void SetTaskTime();

  // ---- The errands' office: its desks and its level (HomeManagerOffice.cpp)

  // All desks, those for sale too; and the open ones.
  int NowHaveTaskNum() const;
  int CanUseTaskNum() const;
  bool TaskNumCanStartGame() const;
  // Of the next desk.
  int GetPrice() const;
  // Follows the payment.
  void UnlockEntrustCount();

  int entrustLevel() const { return record.entrustLevel; }
  // An empty one when no level has the office's number.
  const EntrustLevel& curEntrustLevel() const { return LevelRecord(record.entrustLevel); }
  bool EntrustLevelIsMaxLevel() const { return record.entrustLevel >= std::ssize(entrustLevels); }
  bool CanUpgrade() const { return CanPay(curEntrustLevel().upgradeList); }
  // Pays and raises the level, or does nothing.
  void UpgradeEntrustLevel();
  std::string GetCurLevelDesc() const { return GetLevelDesc(record.entrustLevel); }
  std::string GetLevelDesc(int level) const;

 private:
  void Store();
  void GotServerTimeCallback();
  void CheckUpgradeUnlockSkill();
  void SaveShopData(const BlackMarketShopEntity& entity);

  const EntrustLevel& LevelRecord(int level) const;
  const EntrustTask* FindTask(std::string_view id) const;
  std::vector<const EntrustTask*> TasksThat(bool (EntrustTaskData::*are)() const) const;
  std::vector<const EntrustTask*> SpareTasks(int level, std::string_view except = {}) const;
  void RandomTask(int level);
  void RefreshTask(int count);
  void RefreshTaskDay();
  // Those that a clock which ran ahead has sent away for longer than they take.
  void RestartEndlessTasks();
  void AnnounceTasks();

  HomeData record;

  DESCRIBE(HomeManager, (Component), entrustTasks, entrustLevels, unlockEntrustPrices, refreshTaskCosts)
};
