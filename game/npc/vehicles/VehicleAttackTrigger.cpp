/*
 * Watches the space ahead of a moving vehicle in two separate ways. Each step measures the way to
 * the last target left and gives one warning; each contact with a person's collider leads to one
 * deadly blow, dealt a frame later.
 */
#include "game/npc/vehicles/VehicleAttackTrigger.h"

#include <algorithm>

#include "engine/physics/Collider.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/ConstsHelper.h"
#include "game/core/DebugUtil.h"
#include "game/npc/NpcCollider.h"
#include "game/npc/NpcController.h"
#include "game/npc/TorsoBlow.h"
#include "game/npc/vehicles/VehicleController.h"

void VehicleAttackTrigger::Init(VehicleController& vehicle, Collider& volume) {
  vehicleCtrl = &vehicle;
  volume.isTrigger = true;
  volume.seeksContacts = true;
}

void VehicleAttackTrigger::OnStep() {
  constexpr float kSeconds = 0.85f;
  constexpr float kAhead = 0.85f;  // the cosine of the angle to where it goes
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (hasLoomed || !vehicleCtrl || !vehicleCtrl->isForetold || vehicleCtrl->CurMoveSpeed() <= 0 || !mission) return;
  const std::vector<Ref<SceneObject>> left = mission->LastTargets();
  if (left.size() != 1) return;
  const SceneObject& vehicle = vehicleCtrl->Object();
  const Vec3 way = left.front()->Position() - vehicle.Position();
  // The reach grows with speed: at 10 metres a second, the warning comes within 8.5 metres.
  const bool isNear = Length(way) < kSeconds * vehicleCtrl->CurMoveSpeed();
  // A cosine of 0.85 allows about 32 degrees to either side of the nose, with height ignored.
  if (!isNear || Dot(Normalize(Flat(way)), vehicle.Forward()) < kAhead) return;
  hasLoomed = true;
  LoomsOver(*left.front());
}

void VehicleAttackTrigger::OnTriggerContact(Collider& other) {
  const NpcCollider* const bone = other.Object().Find<NpcCollider>();
  const Ref<NpcController> victim = bone ? bone->GetNpcCtrl() : nullptr;
  if (!victim || !victim->hitByVehicle || vehicleCtrl->CurMoveSpeed() <= 0) return;
  // One body has several colliders that may touch the volume, so the list holds persons, not
  // colliders.
  if (vehicleCtrl->Carries(victim->Object()) || std::ranges::count(rammed, victim) > 0) return;

  rammed.push_back(victim);
  DebugUtil::Log("Collider Name:{0}", other.Object().name);
  After(Wait::NextFrame(), [this, victim] {
    // He may be gone by the next frame, hence the second test.
    if (victim) RunOver(*victim);
  });
}

void VehicleAttackTrigger::RunOver(NpcController& victim) const {
  Blow blow =
      TorsoBlow(victim, victim.curHp, vehicleCtrl->CurMoveSpeed() * ConstsHelper::VehicleForce, HitType::Vehicle);
  // Level and away from the vehicle's origin, so the blow doesn't press him down or lift him.
  blow.direction = Normalize(Flat(blow.point - vehicleCtrl->Object().Position()));
  victim.OnHit(blow);
}
