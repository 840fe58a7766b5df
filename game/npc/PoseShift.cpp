#include "game/npc/PoseShift.h"

#include <ranges>

#include "engine/animation/Animator.h"

void PoseShift::TakeBack() {
  for (const Moved& one : std::views::reverse(moved)) {  // a bone may have been turned twice
    if (one.bone && one.bone->LocalRotation() == one.shown) one.bone->SetLocalPose(one.posedAt, one.posed);
  }
  moved.clear();
}

void PoseShift::Tilt(const Animator& figure, Quat turn) {
  SceneObject* const hips = figure.Bone(HumanBone::Hips);
  if (!hips) return;
  const Vec3 feet = (figure.Bone(HumanBone::LeftFoot)->Position() + figure.Bone(HumanBone::RightFoot)->Position()) / 2;
  const Vec3 wasAt = hips->LocalPosition();
  const Vec3 tilted = feet + turn * (hips->Position() - feet);
  Turn(figure, HumanBone::Hips, turn);
  hips->SetPosition(tilted);
  moved.back().posedAt = wasAt;
}

void PoseShift::Turn(const Animator& figure, HumanBone bone, Quat turn, float lower) {
  SceneObject* const node = figure.Bone(bone);
  if (!node) return;
  Moved one{node, node->LocalPosition(), node->LocalRotation(), {}};
  node->SetLocalPosition(one.posedAt - Vec3::Up * lower);
  node->SetRotation(turn * node->Rotation());
  one.shown = node->LocalRotation();
  moved.push_back(one);
}
