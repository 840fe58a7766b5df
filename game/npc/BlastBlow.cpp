#include "game/npc/BlastBlow.h"

#include "game/npc/NpcController.h"
#include "game/npc/TorsoBlow.h"

namespace {

// The push comes from so far below the burst.
constexpr float kPushDepth = 1.5f;

}  // namespace

Blow BlastBlow(const NpcController& victim, Vec3 burst, float damage, float force, HitType type) {
  Blow blow = TorsoBlow(victim, damage, force, type);
  blow.direction = Normalize(blow.point - (burst - Vec3::Up * kPushDepth));
  blow.point = victim.Object().Position();
  return blow;
}
