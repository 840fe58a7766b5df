/*
 * Works out what the next purchase for a car costs and carries it out. Both functions ask whether
 * the car is unlocked: if not, the price is that of the car itself, otherwise that of its next
 * level. Paying comes before any change to the car.
 */
#include "game/modes/racing/windows/Garage.h"

#include "game/data/rows/RacingCarEntity.h"
#include "game/progression/ItemManager.h"
#include "game/progression/RewardCode.h"
#include "game/progression/modes/RacingCarMgr.h"

namespace Garage {

std::optional<Price> NextPrice(const RacingCarEntity& car) {
  const RacingCarMgr& cars = RacingCarMgr::Instance();
  std::string_view code = car.price;
  if (cars.CheckCarUnlock(car.id)) {
    const std::vector<std::string_view> codes = SplitViews(car.upgradeCost, '|');
    const int level = cars.GetLevel(car.id);
    if (level >= cars.GetMaxLevel(car.id) || level >= std::ssize(codes)) return std::nullopt;
    // The list is indexed by the present level: at level 0 the first code is the price, at level 1
    // the second.
    code = codes[level];
  }
  const std::optional<GetRewardItem> price = RewardCode::Parse(code);
  if (!price) return std::nullopt;
  return Price{ItemManager::GetItemType(price->id), price->getCount};
}

bool BuyNext(const RacingCarEntity& car) {
  const std::optional<Price> price = NextPrice(car);
  if (!price || !ItemManager::Instance().Cost(price->currency, price->amount, CostType::None)) return false;
  RacingCarMgr& cars = RacingCarMgr::Instance();
  // The same question that NextPrice asked, so that what is given matches what was paid.
  if (cars.CheckCarUnlock(car.id)) {
    cars.UpgradeCar(car.id);
  } else {
    cars.SetCarUnlock(car.id);
    cars.SelectCar(car.id);
  }
  return true;
}

}  // namespace Garage
