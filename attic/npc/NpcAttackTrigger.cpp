/*
 * Deals one melee blow through a trigger sphere. Init prepares the sphere, SetCollider fits it to
 * a model, and enabling the collider arms it. The first valid contact disables it again and passes
 * the damage on, so each further blow needs it enabled anew.
 */
#include "attic/npc/NpcAttackTrigger.h"

#include <utility>

#include "engine/physics/Rigidbody.h"
#include "engine/physics/SphereCollider.h"
#include "game/combat/IHitAble.h"
#include "game/core/ConstsHelper.h"
#include "game/core/DebugUtil.h"
#include "game/core/GameUtil.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/NpcColliderEntity.h"
#include "game/npc/NpcController.h"

void NpcAttackTrigger::Init(NpcController& attacker) {
  npcCtrl = &attacker;
  collider = &Object().FindOrAdd<SphereCollider>();
  collider->isTrigger = true;
  collider->SetEnabled(false);
  // Kinematic, so that forces and gravity don't carry the sphere away from the object it belongs
  // to.
  Object().FindOrAdd<Rigidbody>().isKinematic = true;
}

// A cell is "centre|radius$centre|radius".
void NpcAttackTrigger::SetCollider(std::string_view modelId, int index) {
  // An unknown model, an index out of range or a sphere without a radius leaves the collider as it
  // was.
  const NpcColliderEntity* const row = ConfigManager::Instance().NpcColliderRows().First(modelId);
  if (!row || index < 0) return;
  // For "a|0.5$b|0.3" index 1 picks "b|0.3": centre b, radius 0.3.
  const std::vector<std::string_view> spheres = SplitViews(row->atkCollider, '$');
  if (std::cmp_greater_equal(index, spheres.size())) return;
  const std::vector<std::string_view> parts = SplitViews(spheres[index], '|');
  if (parts.size() < 2) return;

  SphereCollider& sphere = Object().FindOrAdd<SphereCollider>();
  sphere.center = GameUtil::ToVector3(parts[0]);
  sphere.radius = GameUtil::ToFloat(parts[1]);
}

void NpcAttackTrigger::OnTriggerContact(Collider& other) {
  // One step may report several contacts, the later ones after the blow.
  if (!npcCtrl || !collider->IsEnabled()) return;
  IHitAble* const target = other.Object().Find<IHitAble>();
  // The attacker's own parts, and things that can't be hit, don't use up the blow.
  if (!target || other.Object().IsBelow(npcCtrl->Object())) return;

  DebugUtil::Log("{0} Attack {1}.", npcCtrl->Name(), target->GetName());
  collider->SetEnabled(false);
  const Vec3 point = Object().Position();
  // The direction runs from the sphere to the target, so the force drives it away from the
  // attacker's blow.
  target->OnHit({.damage = npcCtrl->meleeAtk,
                 .point = point,
                 .collider = target->CurCollider(),
                 .force = ConstsHelper::NpcAttackForce,
                 .direction = Normalize(target->CurTransform().Position() - point),
                 .hitType = HitType::Npc});
}
