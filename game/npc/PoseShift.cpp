/*
 * Bends single bones on top of the pose that a figure already has, and can undo it. Each `Turn`
 * records the bone's pose before and after in `moved`, and `TakeBack` uses these records to
 * restore it. `PutHand` is three such turns, with the place of the elbow reckoned by
 * `JointBetween`.
 */
#include "game/npc/PoseShift.h"

#include <algorithm>
#include <cmath>
#include <ranges>

#include "engine/animation/Animator.h"

void PoseShift::TakeBack() {
  for (const Moved& one : std::views::reverse(moved)) {  // a bone may have been turned twice
    // A bone whose rotation has changed since has a newer pose, which the old one must not
    // overwrite. For a bone turned from A to B to C, the last record leads from C to B and the
    // first from B to A; in the other order it would end at B.
    if (one.bone && one.bone->LocalRotation() == one.shown) one.bone->SetLocalPose(one.posedAt, one.posed);
  }
  moved.clear();
}

void PoseShift::Turn(const Animator& figure, HumanBone bone, Quat turn, float lower) {
  if (SceneObject* const node = figure.Bone(bone)) Turn(*node, turn, lower);
}

void PoseShift::Turn(SceneObject& bone, Quat turn, float lower) {
  Moved one{&bone, bone.LocalPosition(), bone.LocalRotation(), {}};
  bone.SetLocalPosition(one.posedAt - Vec3::Up * lower);
  bone.SetRotation(turn * bone.Rotation());
  // Read back from the bone, so that `TakeBack` compares with exactly what the bone holds.
  one.shown = bone.LocalRotation();
  moved.push_back(one);
}

void PoseShift::PutHand(const Animator& figure, HumanBone hand, Vec3 wrist, Quat turned, Vec3 bend) {
  const bool isLeft = hand == HumanBone::LeftHand;
  SceneObject* const upperArm = figure.Bone(isLeft ? HumanBone::LeftUpperArm : HumanBone::RightUpperArm);
  SceneObject* const lowerArm = figure.Bone(isLeft ? HumanBone::LeftLowerArm : HumanBone::RightLowerArm);
  SceneObject* const palm = figure.Bone(hand);
  if (!upperArm || !lowerArm || !palm) return;
  const Vec3 shoulder = upperArm->Position();
  const Vec3 elbow = lowerArm->Position();
  // Without a wish for its direction the elbow keeps to the side on which it already is.
  if (bend == Vec3::Zero) bend = elbow - Lerp(shoulder, palm->Position(), 0.5f);
  const Vec3 bent = JointBetween(shoulder, wrist, Distance(shoulder, elbow), Distance(elbow, palm->Position()), bend);
  Turn(*upperArm, Quat::FromTo(elbow - shoulder, bent - shoulder));
  // The upper arm's turn has carried the forearm and the hand along, so their positions are read
  // anew.
  Turn(*lowerArm, Quat::FromTo(palm->Position() - lowerArm->Position(), wrist - lowerArm->Position()));
  // Last, because both turns before it also turned the hand. This leaves it at exactly `turned` in
  // the world.
  Turn(*palm, turned * Inverse(palm->Rotation()));
}

// The law of cosines: with limbs of 3 and 4 and a span of 5, the joint lies 18 / 10 = 1.8 along
// the line and 2.4 beside it. A tip out of reach gives a straight limb.
Vec3 JointBetween(Vec3 root, Vec3 tip, float upper, float lower, Vec3 bend) {
  constexpr float kLeastStretch = 0.2f;  // of the limb's length
  const Vec3 along = Normalize(tip - root);
  // The lower bound keeps the division below away from zero when the tip is at the root.
  const float span = std::clamp(Distance(root, tip), (upper + lower) * kLeastStretch, upper + lower);
  const float ahead = (span * span + upper * upper - lower * lower) / (2 * span);
  const float aside = std::sqrt(std::max(upper * upper - ahead * ahead, 0.0f));
  // Only the part of `bend` that is square to the line counts, and its length doesn't matter.
  return root + along * ahead + Normalize(bend - along * Dot(bend, along)) * aside;
}
