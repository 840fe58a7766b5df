/*
 * Blends a body from the pose it has into a given lying pose, while keeping its lowest part near a
 * falling height. `Init` must come first: it stores both poses and the lowest point of each.
 * `OnLateFrame` then turns the bones, moves the hips, lowers the whole body where it would float,
 * and finally lifts legs that have gone too deep.
 */
#include "game/npc/Sinking.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <string_view>
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "game/npc/NpcController.h"

namespace {

constexpr float kUntilHeLies = 0.42f;  // seconds
constexpr float kUntilArmsLie = 0.54f;

}  // namespace

float Sinking::LowestOf(const NpcController& person) {
  using enum HumanBone;
  float lowest = kInfinity;
  for (const HumanBone bone : {Head, Chest, Hips, LeftLowerLeg, RightLowerLeg, LeftFoot, RightFoot}) {
    lowest = std::min(lowest, person.animator->Bone(bone)->Position().y);
  }
  return lowest;
}

void Sinking::Init(NpcController& person, const BonePlaces& lying) {
  from = BonePlaces::Of(*person.animator);
  to = lying;
  hipsFrom = from.hips->LocalPosition();
  lowestFrom = Lowest();
  // `Lowest` reads the bones themselves, so the lying pose is put on for a moment and the first
  // one restored below.
  to.Restore();
  hipsTo = to.hips->LocalPosition();
  lowestTo = Lowest();
  from.Restore();
}

float Sinking::Lowest() const {
  const auto* const person = Object().Find<NpcController>();
  return person ? LowestOf(*person) - person->Object().Position().y : 0;
}

bool Sinking::IsOver() const { return seconds >= kUntilArmsLie; }

// As things fall, faster and faster, but he already moves.
void Sinking::OnLateFrame() {
  // Tested before time is added: the frame that passes the end still runs, with shares clamped to
  // 1, and so reaches the lying pose.
  if (IsOver() || !to.hips) return;
  seconds += Time().Delta();
  const auto shareOf = [this](float whole) {
    constexpr float kPaceAtFirst = 0.45f;
    const float part = Clamp01(seconds / whole);
    // Halfway through the time the share is 0.5 * 0.725, about 0.36; at the end it is exactly 1.
    return part * Lerp(kPaceAtFirst, 1, part);
  };
  // The two poses are paired by index, so both must list the same bones in the same order.
  for (std::size_t i = 0; i < to.turns.size(); ++i) {
    const auto& [bone, turn] = to.turns[i];
    if (!bone) continue;
    const std::string_view name = bone->name;
    const bool isArm = name.ends_with("_arm") || name.ends_with("_hand");
    bone->SetLocalRotation(Slerp(from.turns[i].second, turn, shareOf(isArm ? kUntilArmsLie : kUntilHeLies)));
  }
  const float share = shareOf(kUntilHeLies);
  to.hips->SetLocalPosition(Lerp(hipsFrom, hipsTo, share));
  // Some part of him is always on the ground.
  const float lowest = Lerp(lowestFrom, lowestTo, share);
  const float below = to.hips->Position().y - to.hips->Parent()->ToWorld(hipsTo).y;
  // Only ever downwards, and no deeper than the hips are to lie: 0.15 too high with 0.12 left
  // below the hips lowers him by 0.12.
  to.hips->SetPosition(to.hips->Position() + Vec3::Up * Clamp(lowest - Lowest(), -std::max(below, 0.0f), 0));
  LiftLegs(lowest);
}

// His trunk never rises again: a leg that would turn through the ground goes over it.
void Sinking::LiftLegs(float ground) const {
  const auto* const person = Object().Find<NpcController>();
  if (!person) return;
  const float floor = person->Object().Position().y + ground;
  using enum HumanBone;
  constexpr std::array<std::pair<HumanBone, HumanBone>, 4> kBones{{{LeftUpperLeg, LeftLowerLeg},
                                                                   {RightUpperLeg, RightLowerLeg},
                                                                   {LeftLowerLeg, LeftFoot},
                                                                   {RightLowerLeg, RightFoot}}};
  // Thighs come before shins, since turning a thigh moves the knee from which the shin is
  // measured.
  for (const auto& [bone, end] : kBones) {
    SceneObject& joint = *person->animator->Bone(bone);
    const Vec3 limb = person->animator->Bone(end)->Position() - joint.Position();
    const float rise = floor - joint.Position().y;
    if (limb.y >= rise) continue;
    const float length = Length(limb);
    const float up = Clamp(rise / length, -1, 1);
    // Keeps the limb's heading and length but ends it on the floor: a joint 0.2 above it with a
    // limb of 0.4 gives -0.5 up and 0.87 along.
    const Vec3 wanted = Normalize(Flat(limb)) * std::sqrt(1 - up * up) + Vec3::Up * up;
    joint.SetRotation(Quat::FromTo(limb / length, wanted) * joint.Rotation());
  }
}
