#include "game/npc/RestingHead.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcModelController.h"

Vec3 PointsTo(const NpcController& person, HumanBone part, Vec3 axis) {
  const SceneObject* const node = person.animator ? person.animator->Bone(part) : nullptr;
  const SkinnedMeshRenderer* const skin = person.npcModelCtrl ? person.npcModelCtrl->GetEnableSMR() : nullptr;
  if (!node || !skin || !skin->mesh) return {};
  const auto bone = std::ranges::find(skin->bones, node, &Ref<SceneObject>::Get);
  if (bone == skin->bones.end()) return {};
  return Normalize((node->WorldMatrix() * skin->mesh->bindPoses[bone - skin->bones.begin()]).TransformVector(axis));
}

void RestingHead::Turn(NpcController& person, Vec3 towards) {
  // The newest comes last in each frame, after what has laid him down.
  if (auto* const before = person.Object().Find<RestingHead>()) Destroy(*before);
  auto& head = person.Object().Add<RestingHead>();
  head.npc = &person;
  head.towards = towards;
  head.OnLateFrame();
}

Vec3 RestingHead::GazeFor(const NpcController& person, Vec3 towards) {
  constexpr float kFarthest = 70;  // degrees
  const Vec3 gaze = PointsTo(person, HumanBone::Head, Vec3::Forward);
  const Vec3 neck = PointsTo(person, HumanBone::Head, Vec3::Up);
  const auto aboutNeck = [neck](Vec3 way) { return Normalize(way - neck * Dot(way, neck)); };
  const Vec3 chest = aboutNeck(PointsTo(person, HumanBone::Chest, Vec3::Forward));
  const Vec3 wanted = aboutNeck(towards - person.animator->Bone(HumanBone::Head)->Position());
  if (gaze == Vec3::Zero || chest == Vec3::Zero || wanted == Vec3::Zero) return gaze;
  return RotateTowards(Quat(), Quat::FromTo(chest, wanted), kFarthest) * chest;
}

void RestingHead::OnLateFrame() {
  if (!npc) return;
  const Vec3 gaze = PointsTo(*npc, HumanBone::Head, Vec3::Forward);
  if (gaze == Vec3::Zero) return;
  SceneObject& head = *npc->animator->Bone(HumanBone::Head);
  head.SetRotation(Quat::FromTo(gaze, GazeFor(*npc, towards)) * head.Rotation());
}
