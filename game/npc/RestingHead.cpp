/*
 * Turns the head of a body towards a given point, within limits for neck and nod, and keeps it
 * there. `Turn` adds a new component, hands it what an earlier one had stored, and poses the head
 * at once; `OnLateFrame` then builds the same pose anew from the chest. Directions come from the
 * skin's bind poses through `PointsTo`. `GazeFor` works out the turn and the nod without moving a
 * bone, and leaves out the dip towards the ground.
 */
#include "game/npc/RestingHead.h"

#include <algorithm>
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "game/core/Layers.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcModelController.h"

Vec3 PointsTo(const NpcController& person, HumanBone part, Vec3 axis) {
  const SceneObject* const node = person.animator ? person.animator->Bone(part) : nullptr;
  const SkinnedMeshRenderer* const skin = person.npcModelCtrl ? person.npcModelCtrl->GetEnableSMR() : nullptr;
  if (!node || !skin || !skin->mesh) return {};
  const auto bone = std::ranges::find(skin->bones, node, &Ref<SceneObject>::Get);
  if (bone == skin->bones.end()) return {};
  // The bind pose cancels the bone's own axes, so `axis` is read in those of the mesh, however the
  // bone was built.
  return Normalize((node->WorldMatrix() * skin->mesh->bindPoses[bone - skin->bones.begin()]).TransformVector(axis));
}

void RestingHead::Turn(NpcController& person, Vec3 towards) {
  const Quat chest = person.animator->Bone(HumanBone::Chest)->Rotation();
  auto* const before = person.Object().Find<RestingHead>();
  // The newest comes last in each frame, after what has laid him down.
  auto& head = person.Object().Add<RestingHead>();
  head.npc = &person;
  head.carrier = person.Object().Parent();
  head.towards = head.carrier ? head.carrier->ToLocal(towards) : towards;
  // An earlier component has already turned the head: measured again, its turn would pass for the
  // pose before it.
  head.onChest = before ? before->onChest : Inverse(chest) * person.animator->Bone(HumanBone::Head)->Rotation();
  // The animator may be off only because the earlier component paused it and hasn't started yet,
  // so the duty to switch it on passes over.
  head.pausesClip = person.animator->IsEnabled() || (before && before->pausesClip);
  person.animator->SetEnabled(false);
  if (before) Destroy(*before);
  head.OnLateFrame();
}

// From now on it has its turn after the clip.
void RestingHead::OnStart() {
  // If physics has taken the body over meanwhile, the animator stays off; the flag is cleared
  // either way.
  const bool isAnimated = npc && npc->npcModelCtrl->state == RagdollState::Animated;
  if (std::exchange(pausesClip, false) && isAnimated) npc->animator->SetEnabled(true);
}

Vec3 RestingHead::GazeAboutNeck(const NpcController& person, Vec3 towards) {
  constexpr float kFarthest = 70;  // degrees
  const Vec3 gaze = PointsTo(person, HumanBone::Head, Vec3::Forward);
  const Vec3 neck = PointsTo(person, HumanBone::Head, Vec3::Up);
  const auto aboutNeck = [neck](Vec3 way) { return Normalize(way - neck * Dot(way, neck)); };
  const Vec3 chest = aboutNeck(PointsTo(person, HumanBone::Chest, Vec3::Forward));
  const Vec3 wanted = aboutNeck(towards - person.animator->Bone(HumanBone::Head)->Position());
  if (gaze == Vec3::Zero || chest == Vec3::Zero || wanted == Vec3::Zero) return gaze;
  // Both directions lie square to the neck, so the head turns about it alone. A goal 100 degrees
  // aside leaves the face 70 degrees from the chest's front.
  return RotateTowards(Quat(), Quat::FromTo(chest, wanted), kFarthest) * chest;
}

Quat RestingHead::Nod(const NpcController& person, Vec3 gaze, Vec3 towards) {
  constexpr float kFarthest = 34;
  const Vec3 straight = Normalize(towards - person.animator->Bone(HumanBone::Head)->Position());
  return RotateTowards(Quat(), Quat::FromTo(gaze, straight), kFarthest);
}

Vec3 RestingHead::GazeFor(const NpcController& person, Vec3 towards) {
  const Vec3 gaze = GazeAboutNeck(person, towards);
  return Nod(person, gaze, towards) * gaze;
}

// Turned aside, a head is narrower than it was, and would hang over the ground.
void RestingHead::LayDown(SceneObject& head) const {
  constexpr float kToMiddle = 0.1f;  // from the neck
  constexpr float kHalfWidth = 0.08f;
  constexpr float kFarthest = 0.5f;
  constexpr float kMostDegrees = 42;
  const Vec3 neck = PointsTo(*npc, HumanBone::Head, Vec3::Up);
  const Vec3 middle = head.Position() + neck * kToMiddle;
  const auto ground =
      Physics().RayNearest({middle, -Vec3::Up}, kFarthest, LayerMask::Of({Layer_Scene, Layer_Collider}));
  if (!ground || ground->distance < kHalfWidth) return;
  // With the ground 0.14 below the middle of the head, 0.06 is missing over a lever of 0.1, which
  // makes about 31 degrees. From about 0.17 on the limit holds.
  const float degrees = std::min(Degrees(std::atan((ground->distance - kHalfWidth) / kToMiddle)), kMostDegrees);
  head.SetRotation(RotateTowards(Quat(), Quat::FromTo(neck, -Vec3::Up), degrees) * head.Rotation());
}

void RestingHead::OnLateFrame() {
  if (!npc || PointsTo(*npc, HumanBone::Head, Vec3::Forward) == Vec3::Zero) return;
  SceneObject& head = *npc->animator->Bone(HumanBone::Head);
  // Of the limp, nobody else moves the head back: what is added in each frame would break his neck.
  head.SetRotation(npc->animator->Bone(HumanBone::Chest)->Rotation() * onChest);
  const Vec3 gaze = PointsTo(*npc, HumanBone::Head, Vec3::Forward);
  const Vec3 goal = carrier ? carrier->ToWorld(towards) : towards;
  const Vec3 turned = GazeAboutNeck(*npc, goal);
  // Applied from right to left: first the turn about the neck, then the nod, which is measured
  // from the gaze already turned.
  head.SetRotation(Nod(*npc, turned, goal) * Quat::FromTo(gaze, turned) * head.Rotation());
  LayDown(head);
}
