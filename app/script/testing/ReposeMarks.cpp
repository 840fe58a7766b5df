/*
 * Rates how a body lies by sampling its skin once and using the samples twice: to find what is cut
 * off from the hips by something solid, and to find the lowest point of the resting parts. Rays
 * give the ground beneath those parts, with water taken into account. Joint angles give the
 * straight limbs, and thin shapes laid along the bones find other people whom the body goes
 * through. The results depend on the bones as they stand during the call.
 */
#include "app/script/testing/ReposeMarks.h"

#include <algorithm>
#include <iterator>
#include <map>

#include "engine/animation/Animator.h"
#include "engine/district/District.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/Scenery.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "game/core/Layers.h"
#include "game/core/Water.h"
#include "game/npc/LaidBody.h"
#include "game/npc/NpcController.h"

namespace {

using enum HumanBone;

constexpr LayerMask kSolid = LayerMask::Of({Layer_Scene, Layer_Prop, Layer_Vehicle, Layer_Collider});
constexpr float kSoftFlesh = 0.05f;  // gives way to what he lies on
constexpr int kVertexStep = 7;
constexpr float kStraightDegrees = 20;

// A joint, between what it ties together.
constexpr HumanBone kBends[ReposeMarks::kJoints][4] = {{Chest, Hips, LeftUpperArm, LeftLowerArm},
                                                       {Chest, Hips, RightUpperArm, RightLowerArm},
                                                       {LeftUpperArm, LeftLowerArm, LeftLowerArm, LeftHand},
                                                       {RightUpperArm, RightLowerArm, RightLowerArm, RightHand},
                                                       {Chest, Hips, LeftUpperLeg, LeftLowerLeg},
                                                       {Chest, Hips, RightUpperLeg, RightLowerLeg},
                                                       {LeftUpperLeg, LeftLowerLeg, LeftLowerLeg, LeftFoot},
                                                       {RightUpperLeg, RightLowerLeg, RightLowerLeg, RightFoot}};

// The order matters: the first kOfTrunk entries are the trunk, and ReposeMarks::Of tells them from
// the limbs by position.
constexpr HumanBone kResting[] = {Head, Chest, Hips, LeftHand, RightHand, LeftFoot, RightFoot};
constexpr int kOfTrunk = 3;

// Tests the way between two points except its last 5 cm, against the physics shapes and, if there
// is a district, against its scenery too. Either one is enough to part them.
bool IsApart(Vec3 from, Vec3 to) {
  const float length = Distance(from, to) - kSoftFlesh;
  if (length <= 0) return false;
  const Ray way{from, Normalize(to - from)};
  const Scenery* const district = District::Instance ? District::Instance->Object().FindBelow<Scenery>() : nullptr;
  return Physics().RayNearest(way, length, kSolid) || (district && district->Trace(way, length) < length);
}

// Along his limbs, from the hips outwards.
class Reach {
 public:
  explicit Reach(const SceneObject& hips) { beyond[&hips] = false; }

  // Answers are kept by bone, because many skin points share one bone and each new answer costs
  // rays. The climb ends at the hips, which start as false, or at a bone without a parent.
  bool IsBeyond(const SceneObject& bone) {
    const auto known = beyond.find(&bone);
    if (known != beyond.end()) return known->second;
    const SceneObject* const above = bone.Parent();
    return beyond[&bone] = above && (IsBeyond(*above) || IsApart(above->Position(), bone.Position()));
  }

 private:
  std::map<const SceneObject*, bool> beyond;
};

// A sampled vertex in the world, with the bone that moves it most.
struct SkinPoint {
  const SceneObject* bone;
  Vec3 place;
};

std::vector<SkinPoint> SkinOf(const NpcController& person) {
  std::vector<SkinPoint> skin;
  for (const SkinnedMeshRenderer* const part : person.Object().FindAllBelow<SkinnedMeshRenderer>()) {
    // Hidden parts don't count, and a mesh without weights can't be placed by its bones.
    if (!part->IsEnabled() || !part->mesh || part->mesh->skin.empty()) continue;
    const Mesh& mesh = *part->mesh;
    for (std::size_t i = 0; i < mesh.positions.size(); i += kVertexStep) {
      const BoneWeights& weights = mesh.skin[i];
      const int index = weights.bones[std::ranges::max_element(weights.weights) - weights.weights.begin()];
      const SceneObject* const bone = part->bones[index].Get();
      // Moves the vertex from the mesh into the bone's space and from there into the world, as if
      // the heaviest bone alone carried it.
      if (bone) skin.push_back({bone, (bone->WorldMatrix() * mesh.bindPoses[index]).TransformPoint(mesh.positions[i])});
    }
  }
  return skin;
}

bool GoesThroughOthers(const NpcController& person, Vec3 from, Vec3 to) {
  constexpr float kMarrow = 0.01f;
  const Vec3 way = to - from;
  PlacedShape bone;
  bone.pose = {(from + to) / 2, Quat::FromTo(Vec3::Right, Normalize(way))};
  // Length along one axis and none along the others, rounded by the radius, makes a thin rod. A
  // bone of 0.4 gets a half-size of 0.2, turned from the right axis onto its way.
  bone.halfSize = {Length(way) / 2, 0, 0};
  bone.radius = kMarrow;
  std::vector<Ref<Collider>> touched;
  Physics().ShapeAll(bone, LayerMask::Of({Layer_Npc, Layer_Dead}), touched);
  return std::ranges::any_of(touched, [&](const Ref<Collider>& part) {
    const auto* const other = part->Object().FindAbove<NpcController>();
    // The layers searched can hold his own colliders too, so his are passed over, as are those
    // that belong to no person.
    return other && other != &person;
  });
}

}  // namespace

ReposeMarks ReposeMarks::Of(const NpcController& person) {
  const auto at = [&](HumanBone bone) { return person.animator->Bone(bone)->Position(); };
  ReposeMarks repose;
  const std::vector<SkinPoint> skin = SkinOf(person);
  Reach reach(*person.animator->Bone(Hips));
  const auto isPierced = [&](const SkinPoint& point) {
    return reach.IsBeyond(*point.bone) || IsApart(point.bone->Position(), point.place);
  };
  // A body without samples gets 0, since the divisor is at least 1.
  repose.pierced = static_cast<float>(std::ranges::count_if(skin, isPierced)) /
                   static_cast<float>(std::max<std::size_t>(skin.size(), 1));
  for (const auto& [from, joint, next, end] : kBends) {
    const float along = Dot(Normalize(at(joint) - at(from)), Normalize(at(end) - at(next)));
    if (along > std::cos(Radians(kStraightDegrees))) ++repose.straight;
  }
  // By reference, because the trunk test below compares the address of the entry with the array. A
  // copy would break it.
  for (const HumanBone& part : kResting) {
    const SceneObject* const bone = person.animator->Bone(part);
    // Starts from the bone itself, so a part without sampled skin still has a height.
    float lowest = at(part).y;
    for (const SkinPoint& point : skin) {
      if (point.bone == bone) lowest = std::min(lowest, point.place.y);
    }
    constexpr float kFarthest = 2;
    const auto ground = Physics().RayNearest({at(part), -Vec3::Up}, kFarthest, kSolid);
    // Water may have no shape.
    const Vec3 below = Water::SurfaceOver(ground ? ground->point : at(part) - Vec3::Up * kFarthest);
    // Skin at 1.30 over ground at 1.10 gives 0.20. A part sunk into the ground gives a negative
    // gap, which can't lower the marks, as they start at 0.
    const float gap = lowest - below.y;
    repose.hovering = std::max(repose.hovering, gap);
    // Hips, at index 2, count as trunk; LeftHand, at index 3, doesn't.
    if (&part < kResting + kOfTrunk) repose.daylight = std::max(repose.daylight, gap);
  }
  // A true result adds 1, so a part that goes through two people still counts once.
  for (const auto& [from, to] : LaidBody::kParts) repose.tangled += GoesThroughOthers(person, at(from), at(to));
  return repose;
}
