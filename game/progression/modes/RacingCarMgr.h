#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/base/OrderedMap.h"
#include "engine/scene/TSingleton.h"
#include "game/data/ISaveAble.h"
#include "game/progression/IRewardKind.h"
#include "game/progression/modes/RacingCarDatas.h"

struct RacingCarEntity;

// A car's two templates: the one that drives, and the one that is shown.
NAMED_ENUM(RacingCarDisplayPos, Game, UI);

// The cars: which are owned, how far each is upgraded, and which one races. Nothing here has a price: the garage
// takes that.
class RacingCarMgr : public TSingleton<RacingCarMgr>, public SaveAble<RacingCarDatas>, public IRewardKind {
 public:
  // A car's values at one level; 0 where its row lists none.
  struct Stats {
    float hp = 0;
    float nitrogen = 0;  // seconds of a burst
    float froce = 0;     // cruising speed
    float oil = 0;       // sideways speed
  };

  void OnCreate() override;
  RacingCarDatas Save() const override { return record; }
  void Load(std::optional<RacingCarDatas> stored) override;
  void Init();
  bool Grant(const GetRewardItem& reward) override;

  std::string CurCarID() const { return record.curId.value_or(""); }
  void SelectCar(std::string_view carId);
  bool CheckCarUnlock(std::string_view carId) const;
  void SetCarUnlock(std::string_view carId);
  // From 0 to `GetMaxLevel`.
  int GetLevel(std::string_view carId) const;
  int GetMaxLevel(std::string_view carId) const;
  void UpgradeCar(std::string_view carId);

  Stats GetStats(std::string_view carId, int level) const;
  // At the level that the car has now.
  Stats GetStats(std::string_view carId) const { return GetStats(carId, GetLevel(carId)); }
  float GetMaxHp(std::string_view carId) const { return GetStats(carId).hp; }
  float GetCarNowNit(std::string_view carId) const { return GetStats(carId).nitrogen; }
  float GetCarNowFroce(std::string_view carId) const { return GetStats(carId).froce; }
  float GetCarNowOil(std::string_view carId) const { return GetStats(carId).oil; }
  // The best last value that any car has of each: the ends of the garage's bars.
  const Stats& GetTopStats() const { return topStats; }

  // The neighbours in the table, round its ends. Null for a row that is not of it.
  static const RacingCarEntity* GetLeftEntity(const RacingCarEntity& car);
  static const RacingCarEntity* GetRightEntity(const RacingCarEntity& car);
  // Empty, or null, for an unknown car.
  static std::string GetCarIcon(std::string_view carId);
  static std::string GetCarBgIcon(std::string_view carId);
  static SceneObject* GetCarPrefab(std::string_view carId, RacingCarDisplayPos pos);

 private:
  using CarAttr = std::vector<Stats>;  // by level; never empty

  RacingCarDatas record;
  OrderedMap<std::string, CarAttr> carAttrPool;
  Stats topStats;
};
