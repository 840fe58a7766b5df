/*
 * Holds a load still until Trigger frees its body and lets the derived class start the movement in
 * Release. While it falls, contacts with NPCs lead to Crush, and contact with the ground to
 * OnLanded and then panic.
 */
#include "game/npc/props/PropLoad.h"

#include <algorithm>

#include "engine/physics/Collider.h"
#include "engine/physics/Rigidbody.h"
#include "game/core/ConstsHelper.h"
#include "game/core/Layers.h"
#include "game/core/notifications/ExtraPropTrigger.h"
#include "game/npc/NpcController.h"
#include "game/npc/props/ExtraPropType.h"

void PropLoad::OnCreate() {
  PropBase::OnCreate();
  body = &Object().FindOrAdd<Rigidbody>();
  body->useGravity = false;
  body->isKinematic = true;
}

// The living are made of triggers.
void PropLoad::OnTriggerContact(Collider& other) {
  const std::string& tag = other.Object().tag;
  if (IsFalling() && (tag == Tag_NpcHead || tag == Tag_NpcBody)) Crush(other);
}

void PropLoad::OnSolidContact(Collider& other) {
  OnTriggerContact(other);
  if (!IsFalling() || other.Object().tag != Tag_Ground) return;
  landed = true;
  OnLanded();
  MakePanic();
}

void PropLoad::Trigger() {
  EngineNotifications::RaiseExtraPropTriggerAction(ExtraPropType::坠落物);
  MarkTriggered();
  // The rope goes to the load's parent, so that it doesn't come down with the load.
  if (SceneObject* const rope = Object().Descendant("rope")) rope->SetParent(Object().Parent());
  body->isKinematic = false;
  Release();
  ThrowTriggered();
}

void PropLoad::Crush(Collider& part) {
  if (NpcController* const npc = part.Object().FindAbove<NpcController>()) {
    // An NPC has several colliders, but only the first contact counts; later ones, and those with
    // the spared one, also skip OnCrushed.
    if (npc == spared.Get() || std::ranges::count(hitedList, Ref(npc)) > 0) return;
    hitedList.emplace_back(npc);
    const Vec3 point = part.Object().Position();
    const bool wasAlive = npc->IsAlive();
    npc->OnHit({.damage = npc->curHp,
                .point = point,
                .collider = &part,
                .force = ConstsHelper::DropPropForce,
                .direction = Normalize(point - Object().Position()),
                .hitType = GetHitType()});
    // Lists only those whom this very hit killed: a body that was already dead is hit, but not
    // added.
    if (wasAlive && !npc->IsAlive()) killedList.emplace_back(npc);
  }
  OnCrushed();
}
