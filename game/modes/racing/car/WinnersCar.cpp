/*
 * Builds a show copy of the current car below its own object and dirties it, then takes the dents
 * over from the car that was driven and hides that one.
 */
#include "game/modes/racing/car/WinnersCar.h"

#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "game/core/GameObjectUtil.h"
#include "game/modes/racing/RacingCtrl.h"
#include "game/modes/racing/car/Fittings.h"
#include "game/modes/racing/car/RacingCarCtrl.h"
#include "game/modes/racing/car/RacingCarLook.h"
#include "game/progression/modes/RacingCarMgr.h"

void WinnersCar::OnCreate() {
  SceneObject* const car = Fittings::ShowCar(RacingCarMgr::Instance().CurCarID(), Object());
  if (!car) return;
  GameObjectUtil::SetLayer(*car, Object().layer);
  for (Renderer* const part : car->FindAllBelow<Renderer>()) {
    for (const std::shared_ptr<Material>& material : part->Materials()) material->SetFloat("_Dirt", 1);
  }
  const Ref<RacingCtrl> race = RacingCtrl::Instance;
  // Without a race the show car still stands there, dirty but with no dents taken over.
  if (!race || !race->carCtrl) return;
  SceneObject& driven = race->carCtrl->Object();
  if (SceneObject* const body = car->Child("body")) driven.Find<RacingCarLook>()->Batter(*body);
  driven.SetActive(false);  // or one would see it twice
}
