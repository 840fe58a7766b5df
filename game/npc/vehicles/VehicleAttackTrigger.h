#pragma once

#include <vector>

#include "engine/scene/SceneObject.h"

class NpcController;
class VehicleController;

// The space before a vehicle's nose. While the vehicle moves, it runs over those whose `hitByVehicle` is set, each
// once.
class VehicleAttackTrigger : public Component {
 public:
  void Init(VehicleController& vehicle, Collider& volume);
  void OnTriggerContact(Collider& other) override;

 private:
  void RunOver(NpcController& victim) const;

  Ref<VehicleController> vehicleCtrl;
  std::vector<Ref<NpcController>> rammed;
};
