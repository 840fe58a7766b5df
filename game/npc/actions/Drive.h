#pragma once

#include "game/npc/actions/ActionBase.h"

class IVehicle;

// Seats the actor in a vehicle, and completes at once.
class Drive : public ActionBase {
 public:
  struct DriveAction : ActionEntry {
    Ref<IVehicle> vehicleCtrl;
    bool isDriver = false;
    std::string driveAnim;
    Vec3 position;  // of the seat, in the vehicle's own space
    Vec3 scale = Vec3::One;
    Vec3 eulerAngle;

    DESCRIBE(DriveAction, (ActionEntry), vehicleCtrl, isDriver, driveAnim, position, scale, eulerAngle)
  };

  Drive() : ActionBase("Drive") {}

  std::vector<DriveAction> driveActions;

 private:
  std::vector<ActionEntry*> Entries() override { return AllOf(driveActions); }
  bool Prepare() override;
  void BeginWork() override;

  DriveAction& Entry() const { return static_cast<DriveAction&>(*current); }

  DESCRIBE(Drive, (Component), driveActions)
};
