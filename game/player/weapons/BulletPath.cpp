#include "game/player/weapons/BulletPath.h"

#include <algorithm>

#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/SceneObject.h"
#include "game/combat/IHitAble.h"
#include "game/core/Layers.h"

namespace {

bool IsTarget(std::string_view tag) {
  return tag == Tag_NpcHead || tag == Tag_NpcBody || tag == Tag_Prop || tag == Tag_Missile || tag == Tag_VitalPart;
}

bool IsSurface(std::string_view tag) { return tag == Tag_Ground || tag == Tag_Building || tag == Tag_Vehicle; }

bool StopsBullet(std::string_view tag) { return IsSurface(tag) || tag == Tag_Prop || tag == Tag_Missile; }

bool WasMet(const IHitAble& target, const std::vector<BulletImpact>& impacts) {
  return std::ranges::any_of(impacts, [name = target.GetName()](const BulletImpact& impact) {
    return impact.target && impact.target->GetName() == name;
  });
}

}  // namespace

std::vector<BulletImpact> FollowBullet(std::span<const RayHit> hits, Penetration penetration) {
  std::vector<BulletImpact> impacts;
  for (const RayHit& hit : hits) {
    const std::string_view tag = hit.object->tag;
    if (IHitAble* const target = IsTarget(tag) ? hit.object->Find<IHitAble>() : nullptr) {
      const bool isCoveredProp = &hit != hits.data() && target->NeedsClearShot();
      if (isCoveredProp || WasMet(*target, impacts)) continue;
      impacts.push_back({&hit, target});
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
