/*
 * Tests each arm and leg as a chain of lines from the middle of the trunk to just beyond the hand
 * or foot. If something solid cuts the chain, the upper joint is turned towards the line from
 * chest to hips, and a search by halves finds how small a turn will do.
 */
#include "game/npc/CaughtLimbs.h"

#include <array>

#include "engine/animation/Animator.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/SceneObject.h"
#include "game/npc/Support.h"

using enum HumanBone;

void FreeCaughtLimbs(const Animator& figure) {
  constexpr float kBeyondWrist = 0.15f;  // metres, to the fingertips or the toes
  constexpr int kHalvings = 4;
  constexpr std::array<std::array<HumanBone, 3>, 4> kLimbs{{{LeftUpperArm, LeftLowerArm, LeftHand},
                                                            {RightUpperArm, RightLowerArm, RightHand},
                                                            {LeftUpperLeg, LeftLowerLeg, LeftFoot},
                                                            {RightUpperLeg, RightLowerLeg, RightFoot}}};
  const auto at = [&](HumanBone bone) { return figure.Bone(bone)->Position(); };
  const auto isBlocked = [&](Vec3 from, Vec3 to) { return Physics().Between(from, to, kSolidToTheDead).has_value(); };
  // What points into the floor on which it lies isn't caught.
  const auto isTipBlocked = [&](Vec3 from, Vec3 to) {
    // A hit on a surface tilted less than about 45 degrees is taken for floor.
    constexpr float kLevel = 0.7f;
    const auto hit = Physics().Between(from, to, kSolidToTheDead);
    return hit && hit->normal.y < kLevel;
  };
  const Vec3 middle = (at(Chest) + at(Hips)) / 2;
  const Vec3 downTheTrunk = Normalize(at(Hips) - at(Chest));
  for (const auto& [upper, lower, end] : kLimbs) {
    const auto isCaught = [&] {
      const Vec3 tip = at(end) + Normalize(at(end) - at(lower)) * kBeyondWrist;
      return isBlocked(middle, at(upper)) || isBlocked(at(upper), at(lower)) || isBlocked(at(lower), at(end)) ||
             isTipBlocked(at(end), tip);
    };
    SceneObject& joint = *figure.Bone(upper);
    const Quat before = joint.Rotation();
    const Quat back = Quat::FromTo(Normalize(at(end) - at(upper)), downTheTrunk);
    if (!isCaught()) continue;
    float least = 0;
    float most = 1;
    for (int i = 0; i < kHalvings; ++i) {
      const float share = (least + most) / 2;
      // Each try starts from the rotation before the search, so the turns don't add up.
      joint.SetRotation(Slerp(Quat(), back, share) * before);
      (isCaught() ? least : most) = share;
    }
    // The last try may have been a caught one, so the smallest share found free is set again.
    // Caught at 0.5, free at 0.75, caught at 0.625 and 0.6875, it ends at 0.75. If no try was
    // free, as when a wall parts trunk and shoulder, it is the full turn, untested.
    joint.SetRotation(Slerp(Quat(), back, most) * before);
  }
}
