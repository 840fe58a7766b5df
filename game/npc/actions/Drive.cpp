/*
 * Hands the actor over to a vehicle with a seat built from the entry, all within `BeginWork`.
 */
#include "game/npc/actions/Drive.h"

#include "game/npc/IBehaviorAble.h"
#include "game/npc/IVehicle.h"

bool Drive::Prepare() { return ActionBase::Prepare() && (Entry().vehicleCtrl || Refuse("Drive Vehicle null!")); }

void Drive::BeginWork() {
  DriveAction& entry = Entry();
  // A scale of zero counts as not set, or the actor would shrink to nothing.
  const VehicleSeat seat{.isDriver = entry.isDriver,
                         .position = entry.position,
                         .scale = entry.scale == Vec3::Zero ? Vec3::One : entry.scale,
                         .eulerAngle = entry.eulerAngle};
  entry.vehicleCtrl->AddBehaviorAble(behaviorAble->CurTransform(), seat);
  behaviorAble->ChangeAnim(entry.driveAnim);
  Complete(entry);
}
