/*
 * Moves its object at a steady speed from the moment the car is within reach along z; once under
 * way it goes on, whatever the distance.
 */
#include "game/modes/racing/road/RoadTraveller.h"

#include "game/modes/racing/RacingCtrl.h"
#include "game/modes/racing/car/RacingCarCtrl.h"

void RoadTraveller::OnFrame() {
  const Ref<RacingCtrl> race = RacingCtrl::Instance;
  if (!race || !race->carCtrl) return;
  isUnderWay = isUnderWay || Object().Position().z - race->carCtrl->Object().Position().z < startsAhead;
  if (isUnderWay) Object().SetPosition(Object().Position() + speed * Time().Delta());
}
