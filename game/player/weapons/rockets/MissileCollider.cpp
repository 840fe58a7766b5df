/*
 * Sets off the rocket on contact, each fuse answering to its own kind of object: it steps the
 * rocket back, lets the exact fuse deal its direct hit, and then has it explode.
 */
#include "game/player/weapons/rockets/MissileCollider.h"

#include "engine/physics/Collider.h"
#include "game/npc/NpcCollider.h"
#include "game/npc/sceneprops/ScenePropCollider.h"
#include "game/npc/vehicles/VitalPartCtrl.h"

namespace {

bool IsHitDirectly(const SceneObject& touched) {
  return touched.Find<NpcCollider>() || touched.Find<VitalPartCtrl>() || touched.Find<ScenePropCollider>();
}

// What meets another rocket is for `NpcMissileCtrl` to say.
bool IsObstacle(const SceneObject& touched) {
  return !touched.FindAbove<MissileCtrl>() && !touched.Find<NpcCollider>() && !touched.Find<ScenePropCollider>();
}

}  // namespace

void MissileCollider::OnTriggerContact(Collider& other) {
  if (!missileCtrl) return;
  SceneObject& touched = other.Object();
  if (!(checkExact ? IsHitDirectly(touched) : IsObstacle(touched))) return;
  // Comes first because the blow and the explosion both start from the rocket's position.
  missileCtrl->StepBackTo(touched);
  if (checkExact) HitDirectly(touched);
  missileCtrl->Explode(MissileCtrl::Blast::Harmful);
}

void MissileCollider::HitDirectly(SceneObject& touched) const {
  if (const NpcCollider* const bone = touched.Find<NpcCollider>()) {
    if (NpcController* const npc = bone->GetNpcCtrl()) missileCtrl->Strike(*npc);
  } else if (VitalPartCtrl* const tank = touched.Find<VitalPartCtrl>()) {
    // Several contacts with the same part count once.
    if (missileCtrl->RegisterHited(touched)) tank->OnHit({.damage = missileCtrl->Damage(), .hitType = HitType::RPG});
  } else if (const ScenePropCollider* const part = touched.Find<ScenePropCollider>(); part->propCtrl) {
    // The damage equals what the prop has left, so the rocket's own strength does not matter: with
    // 40 points left it takes 40.
    part->propCtrl->OnHit({.damage = part->propCtrl->curHp, .hitType = HitType::RPG});
  }
}
