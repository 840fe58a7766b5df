#include "game/npc/Slump.h"

#include <utility>

#include "engine/animation/Animator.h"
#include "engine/scene/SceneObject.h"
#include "engine/tween/Tweener.h"

namespace {

constexpr float kHighestSeatedHips = 0.7f;
constexpr float kSlumpSeconds = 0.7f;
constexpr float kWeightOfPush = 0.7f;  // against the forward pull of his own weight
constexpr float kArmDegrees = 25;
constexpr std::pair<HumanBone, float> kDegreesOfTrunk[] = {
    {HumanBone::Spine, 14}, {HumanBone::Chest, 14}, {HumanBone::Neck, 18}, {HumanBone::Head, 24}};

void Bend(SceneObject* bone, Vec3 worldAxis, float degrees, TimeBase clock) {
  if (!bone) return;
  const Quat from = bone->LocalRotation();
  const Quat to = from * Quat::AngleAxis(degrees, Inverse(bone->Rotation()) * worldAxis);
  Tweens()
      .Run(*bone, kSlumpSeconds, {}, [=](float share) { bone->SetLocalRotation(Slerp(from, to, share)); })
      .SetEase(Ease::InOutSine)
      .SetClock(clock);
}

}  // namespace

bool IsSeated(const Animator& figure) {
  const SceneObject* const hips = figure.Bone(HumanBone::Hips);
  return hips && figure.Object().ToLocal(hips->Position()).y < kHighestSeatedHips;
}

void Slump(Animator& figure, Vec3 push, TimeBase clock) {
  figure.SetEnabled(false);
  const SceneObject& body = figure.Object();
  const Vec3 axis = Normalize(Cross(body.Up(), body.Forward() + Normalize(Flat(push)) * kWeightOfPush));
  for (const auto& [bone, degrees] : kDegreesOfTrunk) Bend(figure.Bone(bone), axis, degrees, clock);
  for (const HumanBone arm : {HumanBone::LeftUpperArm, HumanBone::RightUpperArm}) {
    Bend(figure.Bone(arm), body.Right(), kArmDegrees, clock);
  }
}
