/*
 * Builds the blow around the victim's spine bone; without that bone, the point is the victim's own
 * position and there is no collider.
 */
#include "game/npc/TorsoBlow.h"

#include "engine/animation/HumanBone.h"
#include "engine/physics/Collider.h"
#include "game/npc/NpcController.h"

Blow TorsoBlow(const NpcController& victim, float damage, float force, HitType type) {
  const SceneObject* const torso = victim.BoneNode(HumanBone::Spine);
  return {.damage = damage,
          .point = (torso ? *torso : victim.Object()).Position(),
          .collider = torso ? torso->Find<Collider>() : nullptr,
          .force = force,
          .hitType = type};
}
