/*
 * Keeps the player's cars and turns the table's text cells into stats per level. `Load` merges the
 * saved record with the table; `Init` then parses the cells into `carAttrPool` and `topStats` and
 * limits the loaded levels, so it has to run after `Load` and before stats or upgrades are asked
 * for. Selecting, unlocking and upgrading each save the record at once.
 */
#include "game/progression/modes/RacingCarMgr.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "game/core/ConstsHelper.h"
#include "game/core/GameUtil.h"
#include "game/data/BundledTemplate.h"
#include "game/data/ConfigManager.h"
#include "game/data/SaveManager.h"
#include "game/data/rows/RacingCarEntity.h"
#include "game/progression/FindBy.h"
#include "game/progression/ItemManager.h"

namespace {

// Pairs a cell of the table with the stat that it fills, so that one loop in `Init` can parse all
// columns.
struct CarColumn {
  std::string RacingCarEntity::*cell;
  float RacingCarMgr::Stats::*stat;
};

constexpr CarColumn kCarColumns[] = {{&RacingCarEntity::hp, &RacingCarMgr::Stats::hp},
                                     {&RacingCarEntity::nitrogen, &RacingCarMgr::Stats::nitrogen},
                                     {&RacingCarEntity::froce, &RacingCarMgr::Stats::froce},
                                     {&RacingCarEntity::oil, &RacingCarMgr::Stats::oil}};

const RacingCarEntity* CarBeside(const RacingCarEntity& car, int step) {
  const auto& cars = ConfigManager::Instance().lstRacingCarEntity;
  const auto found = std::ranges::find(cars, car.id, &RacingCarEntity::id);
  if (found == cars.end()) return nullptr;
  const auto count = std::ssize(cars);
  // Adding the count keeps the index from going negative: among 5 cars, a step of -1 from index 0
  // gives (0 + 5 - 1) % 5 = 4, and a step of 1 from index 4 gives 10 % 5 = 0.
  return &cars.begin()[(found - cars.begin() + count + step) % count];
}

}  // namespace

void RacingCarMgr::OnCreate() { ItemManager::Instance().RegisterRewardKind(GetRewardType::Car, this); }

void RacingCarMgr::Load(std::optional<RacingCarDatas> stored) {
  if (stored) record = std::move(*stored);
  for (const RacingCarEntity& car : ConfigManager::Instance().lstRacingCarEntity) {
    record.lstRacingCarData.push_back({.id = car.id});
  }
  // Saved entries stand before the blank ones just added, so they win: a car saved at level 3
  // stays there, and only a car new to the table keeps its blank entry.
  KeepFirstOfEach(record.lstRacingCarData, &RacingCarData::id);
  // Also when the chosen car has left the table, or its id is damaged.
  if (!ConfigManager::Instance().lstRacingCarEntity.First(record.curId.value_or(""))) {
    record.curId = ConstsHelper::GUIDE_RACINGCAR_ID;
    // Needs the merge above, since a car without an entry can't be unlocked.
    SetCarUnlock(ConstsHelper::GUIDE_RACINGCAR_ID);
  }
  SaveManager::Instance().Save(*this);
}

void RacingCarMgr::Init() {
  carAttrPool.clear();
  topStats = {};
  for (const RacingCarEntity& car : ConfigManager::Instance().lstRacingCarEntity) {
    CarAttr levels;
    for (const auto [cell, stat] : kCarColumns) {
      const std::vector<std::string_view> values = SplitViews(car.*cell, '|');
      // Columns may differ in length, and the longest sets the number of levels. With hp
      // "100|120|150" and oil "5|6", level 2 has 150 hp and 0 oil.
      levels.resize(std::max(levels.size(), values.size()));
      for (size_t level = 0; level < values.size(); ++level) levels[level].*stat = GameUtil::ToFloat(values[level]);
      // Takes the last value that this column lists, not the one at the car's last level, which is
      // 0 where the column is shorter.
      topStats.*stat = std::max(topStats.*stat, levels[values.size() - 1].*stat);
    }
    carAttrPool.TryAdd(car.id, std::move(levels));
  }
  // A table with fewer levels pulls a saved level down: 5 becomes 3 when four levels are left.
  // This changes only the record in memory, until something saves it.
  for (RacingCarData& car : record.lstRacingCarData) car.level = std::clamp(car.level, 0, GetMaxLevel(car.id));
}

bool RacingCarMgr::Grant(const GetRewardItem& reward) {
  SetCarUnlock(reward.id);
  // Also true for a car that was owned before; false for an id without an entry.
  return CheckCarUnlock(reward.id);
}

void RacingCarMgr::SelectCar(std::string_view carId) {
  if (!FindBy(record.lstRacingCarData, &RacingCarData::id, carId)) return;
  record.curId = carId;
  SaveManager::Instance().Save(*this);
}

bool RacingCarMgr::CheckCarUnlock(std::string_view carId) const {
  const RacingCarData* const car = FindBy(record.lstRacingCarData, &RacingCarData::id, carId);
  return car && car->unlock;
}

void RacingCarMgr::SetCarUnlock(std::string_view carId) {
  RacingCarData* const car = FindBy(record.lstRacingCarData, &RacingCarData::id, carId);
  if (!car) return;
  car->unlock = true;
  SaveManager::Instance().Save(*this);
}

int RacingCarMgr::GetLevel(std::string_view carId) const {
  const RacingCarData* const car = FindBy(record.lstRacingCarData, &RacingCarData::id, carId);
  return car ? car->level : 0;
}

int RacingCarMgr::GetMaxLevel(std::string_view carId) const {
  const CarAttr* const levels = carAttrPool.Find(carId);
  // Levels count from 0, so four of them give 3. The 0 for an unknown car makes `UpgradeCar`
  // refuse it.
  return levels ? static_cast<int>(levels->size()) - 1 : 0;
}

void RacingCarMgr::UpgradeCar(std::string_view carId) {
  RacingCarData* const car = FindBy(record.lstRacingCarData, &RacingCarData::id, carId);
  if (!car) return;
  if (car->level >= GetMaxLevel(carId)) return Log::Error("车辆已达最大等级！");
  ++car->level;
  SaveManager::Instance().Save(*this);
}

RacingCarMgr::Stats RacingCarMgr::GetStats(std::string_view carId, int level) const {
  const CarAttr* const levels = carAttrPool.Find(carId);
  // A level outside the list, such as the one after the highest, gives zeros instead of a read
  // past the end.
  return levels && level >= 0 && level < std::ssize(*levels) ? (*levels)[level] : Stats();
}

const RacingCarEntity* RacingCarMgr::GetLeftEntity(const RacingCarEntity& car) { return CarBeside(car, -1); }

const RacingCarEntity* RacingCarMgr::GetRightEntity(const RacingCarEntity& car) { return CarBeside(car, 1); }

std::string RacingCarMgr::GetCarIcon(std::string_view carId) {
  const RacingCarEntity* const car = ConfigManager::Instance().GetRacingCarEntity(carId);
  return car ? car->icon : "";
}

std::string RacingCarMgr::GetCarBgIcon(std::string_view carId) {
  const RacingCarEntity* const car = ConfigManager::Instance().GetRacingCarEntity(carId);
  return car ? car->rewardBgIcon : "";
}

SceneObject* RacingCarMgr::GetCarPrefab(std::string_view carId, RacingCarDisplayPos pos) {
  const RacingCarEntity* const car = ConfigManager::Instance().GetRacingCarEntity(carId);
  if (!car) return nullptr;
  const bool drives = pos == RacingCarDisplayPos::Game;
  return LoadBundledTemplate(drives ? "Bundles/Racing/Cars/" : ConstsHelper::RacingCarPath,
                             Format("{0}_{1}", car->name, pos));
}
