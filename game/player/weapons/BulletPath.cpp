/*
 * Turns the hits of a ray into the marks that a bullet leaves, judging each collider by its tag.
 * FollowBullet walks the hits in order until one stops the bullet; without penetration it looks no
 * further than the first. The impacts point into the caller's hits, which must therefore outlive
 * them.
 */
#include "game/player/weapons/BulletPath.h"

#include <algorithm>

#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/SceneObject.h"
#include "game/combat/IHitAble.h"
#include "game/core/Layers.h"
#include "game/npc/NpcCollider.h"

namespace {

bool IsTarget(std::string_view tag) {
  return tag == Tag_NpcHead || tag == Tag_NpcBody || tag == Tag_Prop || tag == Tag_Missile || tag == Tag_VitalPart;
}

bool IsSurface(std::string_view tag) { return tag == Tag_Ground || tag == Tag_Building || tag == Tag_Vehicle; }

bool StopsBullet(std::string_view tag) { return IsSurface(tag) || tag == Tag_Prop || tag == Tag_Missile; }

// Targets are compared by name, not by address, since one person has many colliders.
bool WasMet(const IHitAble& target, const std::vector<BulletImpact>& impacts) {
  return std::ranges::any_of(impacts, [name = target.GetName()](const BulletImpact& impact) {
    return impact.target && impact.target->GetName() == name;
  });
}

// Whoever aims has an arm before his face. The bullet goes through it.
const RayHit* HeadBehindArm(const IHitAble& struck, std::span<const RayHit> behind) {
  const auto* const part = dynamic_cast<const NpcCollider*>(&struck);
  if (!part || (part->GetHitPos() != HitPos::LeftArm && part->GetHitPos() != HitPos::RightArm)) return nullptr;
  // The search ends at whatever would stop the bullet, so a head behind a wall is not found.
  for (const RayHit& hit : behind) {
    const std::string_view tag = hit.object->tag;
    if (StopsBullet(tag)) break;
    const IHitAble* const head = tag == Tag_NpcHead ? hit.object->Find<IHitAble>() : nullptr;
    if (head && head->GetName() == struck.GetName()) return &hit;
  }
  return nullptr;
}

}  // namespace

std::vector<BulletImpact> FollowBullet(std::span<const RayHit> hits, Penetration penetration) {
  std::vector<BulletImpact> impacts;
  for (const RayHit& hit : hits) {
    const std::string_view tag = hit.object->tag;
    if (IHitAble* const target = IsTarget(tag) ? hit.object->Find<IHitAble>() : nullptr) {
      // A prop that needs a clear shot counts only as the very first hit. Skipping it also skips
      // the stop test below, so the bullet flies on.
      const bool isCoveredProp = &hit != hits.data() && target->NeedsClearShot();
      if (isCoveredProp || WasMet(*target, impacts)) continue;
      // With an arm at hit 0 and the same person's head at hit 2, the impact holds hit 2. When the
      // loop gets there itself, WasMet drops it.
      const RayHit* const head = HeadBehindArm(*target, hits.subspan(&hit - hits.data() + 1));
      impacts.push_back(head ? BulletImpact{head, head->object->Find<IHitAble>()} : BulletImpact{&hit, target});
    } else if (IsSurface(tag)) {
      impacts.push_back({&hit, nullptr});
    }
    if (StopsBullet(tag) || penetration == Penetration::No) break;
  }
  return impacts;
}

bool IsOnPerson(const RayHit& hit) {
  return hit.object && (hit.object->tag == Tag_NpcHead || hit.object->tag == Tag_NpcBody);
}

bool IsPlayersRocket(const RayHit& hit) {
  return hit.object && hit.object->layer == Layer_Missile && hit.object->tag != Tag_Missile;
}
