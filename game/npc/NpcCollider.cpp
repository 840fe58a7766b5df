/*
 * Turns contacts and blows on one bone into calls on the person who owns it, and finds the place
 * where a bullet is shown to strike. The way to the person leads through npcModelCtrl and may be
 * cut at either link, so the methods that need him test the result of GetNpcCtrl first.
 */
#include "game/npc/NpcCollider.h"

#include "engine/physics/Collider.h"
#include "game/combat/HitInfo.h"
#include "game/core/DebugUtil.h"
#include "game/core/Layers.h"
#include "game/npc/HumanSkeleton.h"
#include "game/npc/KillMgr.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcModelController.h"

void NpcCollider::OnTriggerContact(Collider& other) {
  NpcController* const npc = GetNpcCtrl();
  // One bone answers for the whole body, so a landing is handled once and not by every collider
  // that touches the ground. Before isDrop is set, the ground under his feet does no harm.
  if (bone != HumanBone::LeftLowerLeg || !npc || !npc->isDrop) return;
  if (other.Object().tag != Tag_Building && other.Object().tag != Tag_Ground) return;

  DebugUtil::Log("{0} drop die.", npc->Name());
  npc->Succumb(HitType::Drop, bone);
}

bool NpcCollider::GivesWay(const Blow& blow) const {
  const NpcController* const npc = GetNpcCtrl();
  // The blow's own damage is compared: with 40 hit points left, 40 gives way and 39 does not.
  return npc && npc->IsAlive() && !npc->invincible2All && !npc->invincible2Player && npc->curHp <= blow.damage;
}

void NpcCollider::OnHit(const Blow& blow) {
  if (NpcController* const npc = GetNpcCtrl()) npc->OnHit(blow);
}

std::string NpcCollider::GetName() const {
  const NpcController* const npc = GetNpcCtrl();
  return npc ? npc->Name() : Object().name;
}

HitPos NpcCollider::GetHitPos() const {
  switch (bone) {
    case HumanBone::Hips: return HitPos::Hips;
    case HumanBone::LeftUpperLeg:
    case HumanBone::LeftLowerLeg: return HitPos::LeftLeg;
    case HumanBone::RightUpperLeg:
    case HumanBone::RightLowerLeg: return HitPos::RightLeg;
    case HumanBone::LeftUpperArm:
    case HumanBone::LeftLowerArm: return HitPos::LeftArm;
    case HumanBone::RightUpperArm:
    case HumanBone::RightLowerArm: return HitPos::RightArm;
    case HumanBone::Head: return HitPos::Head;
    case HumanBone::Neck: return HitPos::Neck;
    // kEgg is a cast number and not a named bone, so it is told apart here; the spine and whatever
    // else is left count as the body.
    default: return bone == kEgg ? HitPos::Egg : HitPos::Body;
  }
}

NpcController* NpcCollider::GetNpcCtrl() const { return npcModelCtrl ? npcModelCtrl->npcCtrl.Get() : nullptr; }

SceneObject& NpcCollider::CreateHitPoint_Normal(const HitInfo& hit) const {
  SceneObject& marker = Object().AddChild("Bullet Hit Point");
  marker.SetPosition(hit.point);
  return marker;
}

SceneObject* NpcCollider::CreateHitPoint_KuLou(const HitInfo& hit) const {
  const NpcController* const npc = GetNpcCtrl();
  if (!npc || !npc->humanSkeleton) return nullptr;
  const HumanSkeleton::ThresholdArea* const area =
      npc->humanSkeleton->GetThresholdAreaElement(KillMgr::GetHitArea(hit));
  if (!area) return nullptr;

  const Vec3 middle = area->point->Position();
  const Vec3 shot = Normalize(hit.direction);
  // The marker keeps its distance from the middle and only changes sides. At 0.2 from a middle at
  // the origin, a shot along +z puts it at z = -0.2, where the bullet enters. A shot without a
  // direction leaves it where it was.
  if (shot != Vec3::Zero) area->point_Hit->SetPosition(middle - shot * Distance(middle, area->point_Hit->Position()));
  return area->point_Hit.Get();
}

SceneObject& NpcCollider::GetHitPoint(const HitInfo& hit) const {
  // The skeleton's marker is one node that is moved for each hit, whereas the fallback adds a new
  // child to the bone at every call.
  SceneObject* const organ = KillMgr::CheckBloodEffect() ? CreateHitPoint_KuLou(hit) : nullptr;
  return organ ? *organ : CreateHitPoint_Normal(hit);
}
