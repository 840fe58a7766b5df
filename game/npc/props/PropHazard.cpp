/*
 * Gives hazards their ring, their deadly hit on NPCs within damageRadius, and their swelling
 * effect. Derived classes choose when to call the last two, and with what hit type.
 */
#include "game/npc/props/PropHazard.h"

#include "engine/physics/Collider.h"
#include "engine/tween/Tweener.h"
#include "game/effects/EffectController.h"
#include "game/npc/NpcCollider.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcModelController.h"

namespace {

constexpr std::size_t kStruckCollider = 1;

}  // namespace

void PropHazard::ShowRing() { PlayRing(kDangerRing, ScaleForRadius(damageRadius)); }

void PropHazard::KillAllWithin(HitType hitType) const {
  for (const Ref<NpcController>& npc : NpcsWithin(damageRadius)) {
    // The index must exist before it is used: an NPC with fewer than two body colliders is passed
    // over.
    if (!npc || !npc->npcModelCtrl || npc->npcModelCtrl->bodyColliders.size() <= kStruckCollider) continue;
    const Ref<NpcCollider> struck = npc->npcModelCtrl->bodyColliders[kStruckCollider];
    npc->OnHit({.damage = npc->curHp,
                .point = struck->Object().Position(),
                .collider = struck->CurCollider(),
                .hitType = hitType});
  }
}

void PropHazard::Billow(std::string_view effectId, Vec3 position, float scale, float seconds) {
  // It starts at scale 0, so that the tween makes it grow to `scale`.
  if (EffectController* const effect = PlayOn(&Object(), effectId, position, 0)) {
    Tweens().Scale(effect->Object(), Vec3::One * scale, seconds);
  }
}
