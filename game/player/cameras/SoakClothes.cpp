#include "game/player/cameras/SoakClothes.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/animation/Animator.h"
#include "engine/render/Mesh.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/render/TriangleClusters.h"
#include "game/combat/HitInfo.h"
#include "game/npc/HumanSkeleton.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcModelController.h"
#include "game/player/cameras/KillVictim.h"

namespace {

const SceneObject& TrunkBoneNextTo(Vec3 place, const Animator& figure) {
  using enum HumanBone;
  const SceneObject* const bones[] = {figure.Bone(Hips), figure.Bone(Spine), figure.Bone(Chest), figure.Bone(Head)};
  return **std::ranges::min_element(bones, {},
                                    [place](const SceneObject* bone) { return Distance(bone->Position(), place); });
}

// From a place inside of him out through his clothes, or his skin.
Vec3 SurfaceTowards(Vec3 way, Vec3 inside, const Mesh& figure, const TriangleClusters& triangles) {
  constexpr float kFarthest = 0.25f;
  constexpr float kBetweenLayers = 0.03f;
  constexpr float kStep = 0.001f;
  float reach = kFarthest;
  while (true) {
    const float metres = triangles.Trace(figure, {inside, way}, reach);
    if (metres >= reach) return inside;
    inside += way * (metres + kStep);
    reach = kBetweenLayers;
  }
}

struct WayThrough {
  const SceneObject* part = nullptr;  // the bone that was struck
  Vec3 struck;                        // inside of him
  Vec3 in;                            // how the bullet came there
  Vec3 out;                           // and how it went on
  bool isHead = false;
};

WayThrough WayOf(const KillVictim& victim, Vec3 sight) {
  if (!victim.fleshWound) return {};
  const bool isHead = victim.area == HitArea::Head;
  if (!victim.xRay) {
    // Through an arm that he holds before him the bullet comes to his breast.
    constexpr float kWidthOfChest = 0.2f;
    const SceneObject& chest = *victim.person->animator->Bone(HumanBone::Chest);
    const Vec3 struck = victim.fleshWound->Position();
    const float toChest = Dot(chest.Position() - struck, victim.shot);
    const Vec3 inside = struck + victim.shot * toChest;
    const bool reachesChest = !isHead && toChest > 0 && Distance(inside, chest.Position()) < kWidthOfChest;
    if (reachesChest) return {&chest, inside, victim.shot, victim.shot, isHead};
    return {victim.fleshWound->Parent(), struck, victim.shot, victim.shot, isHead};
  }
  // Where the X-ray has shown the bullet, which may be a hand's breadth from where it struck. So are a head's holes.
  const Vec3 struck = victim.hit->hitPoint->Position();
  const Vec3 wayIn = isHead ? HumanSkeleton::WayIn(victim.shot, sight) : victim.shot;
  return {&TrunkBoneNextTo(struck, *victim.person->animator), struck, wayIn,
          victim.shot * (2 * Dot(wayIn, victim.shot)) - wayIn, isHead};
}

Routine Soak(const NpcController* person, WayThrough way) {
  constexpr float kSeconds = 5;
  constexpr float kFirstRadius = 0.028f;
  constexpr float kLastRadius = 0.15f;
  constexpr float kLastRadiusOnFace = 0.045f;
  SkinnedMeshRenderer* const skin = person && person->npcModelCtrl ? person->npcModelCtrl->GetEnableSMR() : nullptr;
  if (!skin || !skin->mesh || !way.part) co_return;
  const auto bone = std::ranges::find(skin->bones, way.part, &Ref<SceneObject>::Get);
  if (bone == skin->bones.end()) co_return;

  const Mat4 toRest = Inverse((*bone)->WorldMatrix() * skin->mesh->bindPoses[bone - skin->bones.begin()]);
  Mesh figure;
  figure.positions = skin->mesh->positions;
  figure.indices = skin->mesh->indices;
  const TriangleClusters triangles(figure, {0, static_cast<int>(figure.indices.size())});
  const auto holeTowards = [&](Vec3 direction) {
    return SurfaceTowards(Normalize(toRest.TransformVector(direction)), toRest.TransformPoint(way.struck), figure,
                          triangles);
  };
  const Vec3 entry = holeTowards(-way.in);
  const Vec3 exit = holeTowards(way.out);
  const float last = way.isHead ? kLastRadiusOnFace : kLastRadius;
  const std::vector<std::shared_ptr<Material>> clothes = skin->Materials();
  float seconds = 0;
  while (seconds < kSeconds) {
    const float radius = Lerp(kFirstRadius, last, std::sqrt(seconds / kSeconds));
    for (const std::shared_ptr<Material>& cloth : clothes) {
      cloth->SetVector("_Wound", {entry.x, entry.y, entry.z, radius});
      cloth->SetVector("_Exit", {exit.x, exit.y, exit.z, 0});
    }
    co_await Wait::NextFrame();
    if (Time().Scale() > 0) seconds += Time().RealDelta();
  }
}

}  // namespace

Routine SoakClothes(const KillVictim& victim, Vec3 sight) { return Soak(victim.person.Get(), WayOf(victim, sight)); }

Routine SoakClothes(const NpcController& fallen, Vec3 sight) {
  constexpr float kDown = 0.4f;  // from where he lies on it towards the camera
  const SceneObject& chest = *fallen.animator->Bone(HumanBone::Chest);
  const Vec3 towardsCamera = Normalize(-Flat(sight)) - Vec3::Up * kDown;
  return Soak(&fallen, {&chest, chest.Position(), -towardsCamera, -Vec3::Up});
}
