/*
 * Finds the zombie behind a touched collider, keeps a caller's list of those already met, and
 * kills one through its ordinary OnHit; the helpers hold no state of their own.
 */
#include "game/modes/racing/zombies/ZombieContact.h"

#include <algorithm>

#include "engine/physics/Collider.h"
#include "game/core/Layers.h"
#include "game/npc/NpcCollider.h"
#include "game/npc/NpcModelController.h"

namespace ZombieContact {

RacingZombieCtrl* OwnerOf(const Collider& collider) {
  const SceneObject& bone = collider.Object();
  if (bone.tag != Tag_NpcBody && bone.tag != Tag_NpcHead) return nullptr;
  const NpcCollider* const part = bone.Find<NpcCollider>();
  return part ? dynamic_cast<RacingZombieCtrl*>(part->GetNpcCtrl()) : nullptr;
}

bool IsFirst(std::vector<Ref<RacingZombieCtrl>>& met, RacingZombieCtrl& zombie) {
  if (std::ranges::find(met, Ref(&zombie)) != met.end()) return false;
  // Only a newly met zombie prunes the list, so dead references go just before it grows.
  std::erase_if(met, [](const Ref<RacingZombieCtrl>& each) { return !each; });
  met.emplace_back(&zombie);
  return true;
}

void Kill(RacingZombieCtrl& zombie, HumanBone bone, Vec3 source, float force, HitType type) {
  // Without a collider on that bone the blow lands at the zombie's own position and carries no
  // collider.
  const NpcCollider* const part = zombie.npcModelCtrl->GetBodyColliderByBone(bone);
  const Vec3 point = part ? part->Object().Position() : zombie.Object().Position();
  zombie.OnHit({.damage = zombie.curHp,
                .point = point,
                .collider = part ? part->collider : nullptr,
                .force = force,
                .direction = Normalize(point - source),
                .hitType = type});
}

}  // namespace ZombieContact
