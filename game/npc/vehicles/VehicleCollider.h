#pragma once

#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "game/combat/IHitAble.h"
#include "game/npc/vehicles/VehicleController.h"

// Passes the blows on a vehicle's hull and panes to the vehicle. Bullets don't come here: by its tag, steel only stops
// them, and glass lets them through.
class VehicleCollider : public Component, public IHitAble {
 public:
  Ref<VehicleController> vehicleCtrl;

  void OnHit(const Blow& blow) override { vehicleCtrl->OnHit(blow); }
  SceneObject& CurTransform() const override { return Object(); }
  std::string GetName() const override { return vehicleCtrl->Name(); }
  Collider* CurCollider() const override { return Object().Find<Collider>(); }
};
