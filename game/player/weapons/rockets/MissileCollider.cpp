#include "game/player/weapons/rockets/MissileCollider.h"

#include "engine/physics/Collider.h"
#include "game/npc/NpcCollider.h"
#include "game/npc/sceneprops/ScenePropCollider.h"
#include "game/npc/vehicles/VitalPartCtrl.h"

namespace {

// What meets another rocket is for `NpcMissileCtrl` to say.
bool IsObstacle(const SceneObject& touched) {
  return !touched.FindAbove<MissileCtrl>() && !touched.Find<NpcCollider>() && !touched.Find<ScenePropCollider>();
}

}  // namespace

void MissileCollider::OnTriggerContact(Collider& other) {
  if (!missileCtrl) return;
  const bool goesOff = checkExact ? HitDirectly(other.Object()) : IsObstacle(other.Object());
  if (goesOff) missileCtrl->Explode(MissileCtrl::Blast::Harmful);
}

bool MissileCollider::HitDirectly(SceneObject& touched) const {
  if (const NpcCollider* const bone = touched.Find<NpcCollider>()) {
    if (NpcController* const npc = bone->GetNpcCtrl()) missileCtrl->Strike(*npc);
    return true;
  }
  if (VitalPartCtrl* const tank = touched.Find<VitalPartCtrl>()) {
    if (missileCtrl->RegisterHited(touched)) tank->OnHit({.damage = missileCtrl->Damage(), .hitType = HitType::RPG});
    return true;
  }
  const ScenePropCollider* const part = touched.Find<ScenePropCollider>();
  if (part && part->propCtrl) part->propCtrl->OnHit({.damage = part->propCtrl->curHp, .hitType = HitType::RPG});
  return part != nullptr;
}
