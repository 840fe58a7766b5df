#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/scene/TSingleton.h"
#include "game/data/ISaveAble.h"

struct TowerDefenseEntity;

// The saved record of `TowerDefenseMgr`.
struct TowerData {
  int playTimes = 0;
  std::string prevPlayDate;  // of the last play, "yyyy-MM-dd"
  int todayCandyNum = 0;
  int todayMoneyNum = 0;
  bool firstTimeDay = false;  // today's first victory has been shown
  int showAdsTime = 0;
  std::vector<std::string> heldLevels;  // by their ids
  bool heldToday = false;               // any of them

  DESCRIBE(TowerData, (), playTimes, prevPlayDate, todayCandyNum, todayMoneyNum, firstTimeDay, showAdsTime, heldLevels,
           heldToday)
};

// Tower defence: its levels, and what it has paid today.
class TowerDefenseMgr : public TSingleton<TowerDefenseMgr>, public SaveAble<TowerData> {
 public:
  std::vector<const TowerDefenseEntity*> towerList;  // the open levels, the easiest first

  void OnCreate() override;
  TowerData Save() const override { return record; }
  void Load(std::optional<TowerData> stored) override;
  void Init();

  // One of the three easiest that have not been held yet, or else of the last three. Each of them comes once before any
  // comes again. Null without one.
  const TowerDefenseEntity* GetTowerRandom();
  // The night to come, which is announced before it is played. Null without one.
  const TowerDefenseEntity* Tonight();
  // It makes room for a harder one, and that comes next. Says whether it earns a bonus: the day's first does, and each
  // that was never held before.
  bool RegisterHeld(const std::string& levelId);
  int HeldCount() const { return static_cast<int>(record.heldLevels.size()); }

  // Both as play begins. The second makes today the date of the last play.
  void RegisterPlayTimes();
  void UpdatePrevPlayDate();
  bool WasPlayedToday() const;

  // Whether today has seen a victory; `SucessWindowSet` says so.
  bool FirstTimeDay() const { return record.firstTimeDay; }
  void SucessWindowSet();
  // Grants what a night with so many gifts left pays, as far as today's caps allow, and tells it.
  void GetTowerDefenseCandy(int giftsLeft, int& coins, int& candy);
  int TodayCandyNum() const { return record.todayCandyNum; }
  int TodayMoneyNum() const { return record.todayMoneyNum; }
  bool CheckTodayCandyMax() const;
  bool CheckTodayMoneyMax() const;

  // Videos watched for candy today; `SetAdsTime` adds one.
  int ShowAdsTime() const { return record.showAdsTime; }
  void SetAdsTime();
  // The scenes of all levels, each once.
  static std::vector<std::string> GetScenesName();

 private:
  void GotServerTimeCallback();
  std::vector<const TowerDefenseEntity*> Choice() const;

  TowerData record;
  std::vector<const TowerDefenseEntity*> randomTowerList;  // not drawn yet
  const TowerDefenseEntity* tonight = nullptr;             // null until somebody asks
};
