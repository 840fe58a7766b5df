/*
 * Dresses a car in the fittings that its level has earned. Mount clones the car's whole set onto
 * the body and hides those of later levels; ShowCar clones the UI model and mounts them on its
 * body.
 */
#include "game/modes/racing/car/Fittings.h"

#include "engine/scene/Template.h"
#include "game/core/GameObjectUtil.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/RacingCarEntity.h"
#include "game/progression/modes/RacingCarMgr.h"

namespace Fittings {

void Mount(SceneObject& body, std::string_view carId) {
  const int level = RacingCarMgr::Instance().GetLevel(carId);
  const RacingCarEntity* const car = ConfigManager::Instance().GetRacingCarEntity(carId);
  // An unknown car, or one at level 0, gets no fittings.
  SceneObject* const all =
      car && level > 0 ? CloneTemplate("Prefabs/Racing/CarModel/Fittings/" + car->name, &body) : nullptr;
  if (!all) return;
  // Stops at the first missing number, so the levels must be named without gaps: at level 3 it
  // hides level_4, level_5 and so on.
  for (int later = level + 1; SceneObject* const fitting = all->Child(Format("level_{0}", later)); ++later) {
    fitting->SetActive(false);
  }
}

SceneObject* ShowCar(std::string_view carId, SceneObject& parent) {
  const SceneObject* const model = RacingCarMgr::GetCarPrefab(carId, RacingCarDisplayPos::UI);
  if (!model) return nullptr;
  SceneObject& car = GameObjectUtil::Clone(*model, &parent);
  if (SceneObject* const body = car.Child("body")) Mount(*body, carId);
  return &car;
}

}  // namespace Fittings
