/*
 * Measures how a person's body lies, from the bones as they stand at the moment of the call. Of
 * gathers three results: the share of skin cut off from the hips by something solid, the number of
 * joints that are nearly straight, and the greatest height of a body part over the ground. Reach
 * follows the bones outwards and remembers its answers for one measurement, and IsApart casts the
 * rays on which it and the skin test rest.
 */
#include "app/script/testing/Repose.h"

#include <algorithm>
#include <iterator>
#include <map>

#include "engine/animation/Animator.h"
#include "engine/district/District.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/Scenery.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "game/core/Layers.h"
#include "game/npc/NpcController.h"

namespace {

using enum HumanBone;

constexpr LayerMask kSolid = LayerMask::Of({Layer_Scene, Layer_Prop, Layer_Vehicle, Layer_Collider});
constexpr float kSoftFlesh = 0.05f;  // gives way to what he lies on
// Samples vertices 0, 7, 14 and so on, so 700 vertices cost 100 tests.
constexpr int kVertexStep = 7;
constexpr float kStraightDegrees = 20;

// A joint, between what it ties together.
constexpr HumanBone kBends[Repose::kJoints][4] = {{Chest, Hips, LeftUpperArm, LeftLowerArm},
                                                  {Chest, Hips, RightUpperArm, RightLowerArm},
                                                  {LeftUpperArm, LeftLowerArm, LeftLowerArm, LeftHand},
                                                  {RightUpperArm, RightLowerArm, RightLowerArm, RightHand},
                                                  {Chest, Hips, LeftUpperLeg, LeftLowerLeg},
                                                  {Chest, Hips, RightUpperLeg, RightLowerLeg},
                                                  {LeftUpperLeg, LeftLowerLeg, LeftLowerLeg, LeftFoot},
                                                  {RightUpperLeg, RightLowerLeg, RightLowerLeg, RightFoot}};

// How high a bone lies over the ground when its part rests there. It is taken off the measured
// distance, so a chest bone 0.14 above the floor hovers by 0.
constexpr std::pair<HumanBone, float> kHeights[] = {{Head, 0.1f},      {Chest, 0.14f},     {Hips, 0.12f},
                                                    {LeftHand, 0.04f}, {RightHand, 0.04f}, {LeftFoot, 0.06f},
                                                    {RightFoot, 0.06f}};

// The ray stops 5 cm short of its goal, so skin pressed slightly into a floor doesn't count. For
// points 0.30 apart, the first 0.25 is tested.
bool IsApart(Vec3 from, Vec3 to) {
  const float length = Distance(from, to) - kSoftFlesh;
  // Points this close count as together. The return also keeps a zero-length direction from
  // Normalize.
  if (length <= 0) return false;
  const Ray way{from, Normalize(to - from)};
  const Scenery* const district = District::Instance ? District::Instance->Object().FindBelow<Scenery>() : nullptr;
  return Physics().RayNearest(way, length, kSolid) || (district && district->Trace(way, length) < length);
}

// Along his limbs, from the hips outwards.
class Reach {
 public:
  explicit Reach(const SceneObject& hips) { beyond[&hips] = false; }

  // A bone is beyond if its parent is, or if something solid stands between the two. A hand thus
  // inherits the answer of a forearm that has gone through a wall. The hips, entered as false, end
  // the climb, as does a bone without a parent.
  bool IsBeyond(const SceneObject& bone) {
    const auto known = beyond.find(&bone);
    if (known != beyond.end()) return known->second;
    const SceneObject* const above = bone.Parent();
    return beyond[&bone] = above && (IsBeyond(*above) || IsApart(above->Position(), bone.Position()));
  }

 private:
  std::map<const SceneObject*, bool> beyond;
};

float SharePierced(const NpcController& person) {
  Reach reach(*person.animator->Bone(Hips));
  int all = 0;
  int pierced = 0;
  for (const SkinnedMeshRenderer* const part : person.Object().FindAllBelow<SkinnedMeshRenderer>()) {
    if (!part->IsEnabled() || !part->mesh || part->mesh->skin.empty()) continue;
    const Mesh& mesh = *part->mesh;
    for (std::size_t i = 0; i < mesh.positions.size(); i += kVertexStep) {
      const BoneWeights& skin = mesh.skin[i];
      const auto heaviest = std::ranges::max_element(skin.weights) - skin.weights.begin();
      const int index = skin.bones[heaviest];
      const SceneObject* const bone = part->bones[index].Get();
      if (!bone) continue;
      // The bind pose takes the vertex into the space of its heaviest bone, and that bone's matrix
      // puts it into the world. The lighter weights are ignored.
      const Vec3 place = (bone->WorldMatrix() * mesh.bindPoses[index]).TransformPoint(mesh.positions[i]);
      ++all;
      if (reach.IsBeyond(*bone) || IsApart(bone->Position(), place)) ++pierced;
    }
  }
  // Without samples the share is 0 instead of a division by zero.
  return static_cast<float>(pierced) / static_cast<float>(std::max(all, 1));
}

}  // namespace

Repose Repose::Of(const NpcController& person) {
  const auto at = [&](HumanBone bone) { return person.animator->Bone(bone)->Position(); };
  Repose repose{.pierced = SharePierced(person)};
  for (const auto& [from, joint, next, end] : kBends) {
    // The dot product of unit vectors is the cosine of the bend. The limit is about 0.94: a bend
    // of 10 degrees (0.98) counts as straight, one of 30 (0.87) doesn't.
    const float along = Dot(Normalize(at(joint) - at(from)), Normalize(at(end) - at(next)));
    if (along > std::cos(Radians(kStraightDegrees))) ++repose.straight;
  }
  for (const auto& [bone, radius] : kHeights) {
    constexpr float kFarthest = 2;
    const auto ground = Physics().RayNearest({at(bone), -Vec3::Up}, kFarthest, kSolid);
    // Where the ray meets nothing the distance counts as 2, so a head over a void hovers by 1.9.
    repose.hovering = std::max(repose.hovering, (ground ? ground->distance : kFarthest) - radius);
  }
  return repose;
}
