/*
 * Takes a hit on behalf of the whole vehicle and passes its damage on as a notification.
 */
#include "game/npc/vehicles/VitalPartCtrl.h"

#include "engine/physics/Collider.h"
#include "game/core/Layers.h"
#include "game/core/notifications/VitalPartHited.h"
#include "game/npc/vehicles/VehicleController.h"

void VitalPartCtrl::OnCreate() { Object().tag = Tag_VitalPart; }

Collider* VitalPartCtrl::CurCollider() const { return Object().Find<Collider>(); }

// Only asks, and changes nothing. With 50 left, a blow of 50 is enough and one of 49 isn't.
bool VitalPartCtrl::GivesWay(const Blow& blow) const {
  const auto* const vehicle = Object().FindAbove<VehicleController>();
  return !invincible && vehicle && vehicle->IsAlive() && vehicle->curHp <= blow.damage;
}

void VitalPartCtrl::OnHit(const Blow& blow) {
  if (invincible) return;
  // Off before anyone is told, so the spot is already spent when the vehicle reacts.
  CurCollider()->SetEnabled(false);
  EngineNotifications::RaiseVitalPartHited(this, blow.damage);
}
