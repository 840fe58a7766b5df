#pragma once

#include <vector>

#include "engine/base/Event.h"
#include "engine/scene/SceneObject.h"

class NpcController;
class VehicleController;

// The space before a vehicle's nose. While the vehicle moves, it runs over those whose `hitByVehicle` is set, each
// once.
class VehicleAttackTrigger : public Component {
 public:
  // The last target of the mission is about to be run over by a vehicle that `isForetold`. Once for each vehicle.
  inline static Event<SceneObject&> LoomsOver;

  void Init(VehicleController& vehicle, Collider& volume);
  void OnStep() override;
  void OnTriggerContact(Collider& other) override;

 private:
  void RunOver(NpcController& victim) const;

  Ref<VehicleController> vehicleCtrl;
  std::vector<Ref<NpcController>> rammed;
  bool hasLoomed = false;
};
