#include "game/modes/racing/windows/Garage.h"

#include <algorithm>

#include "game/core/ConstsHelper.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/RacingCarEntity.h"
#include "game/data/rows/RacingEntity.h"
#include "game/progression/ItemManager.h"
#include "game/progression/RewardCode.h"
#include "game/progression/modes/RacingCarMgr.h"
#include "game/progression/modes/RacingMgr.h"

namespace Garage {

std::vector<const RacingEntity*> Tracks() {
  return ConfigManager::Instance().lstRacingEntity.FindAll(
      [](const RacingEntity& track) { return track.open && track.id != ConstsHelper::RACING_LEVEL_INFINITE; });
}

bool IsOpen(const RacingEntity& track) {
  const std::vector<const RacingEntity*> tracks = Tracks();
  const auto place = std::ranges::find(tracks, &track);
  if (place == tracks.end()) return false;
  return place == tracks.begin() || RacingMgr::Instance().CheckPass(place[-1]->id);
}

const RacingEntity* NextTrack() {
  const RacingEntity* next = nullptr;
  for (const RacingEntity* const track : Tracks()) {
    next = track;
    if (!RacingMgr::Instance().CheckPass(track->id)) break;
  }
  return next;
}

std::optional<Price> NextPrice(const RacingCarEntity& car) {
  const RacingCarMgr& cars = RacingCarMgr::Instance();
  std::string_view code = car.price;
  if (cars.CheckCarUnlock(car.id)) {
    const std::vector<std::string_view> codes = SplitViews(car.upgradeCost, '|');
    const int level = cars.GetLevel(car.id);
    if (level >= cars.GetMaxLevel(car.id) || level >= std::ssize(codes)) return std::nullopt;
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
  if (cars.CheckCarUnlock(car.id)) {
    cars.UpgradeCar(car.id);
  } else {
    cars.SetCarUnlock(car.id);
    cars.SelectCar(car.id);
  }
  return true;
}

}  // namespace Garage
