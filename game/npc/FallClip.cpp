/*
 * Steps through a fall clip at thirty samples a second into a pose of its own, so the figure is
 * only read and nothing has to play. One loop does the stepping; each question hands it a callback
 * that gathers what it needs and says when to stop. Turns are measured from the first sample,
 * which counts as upright, so the axes in which the hips' bone was built don't matter. Where the
 * figure has no such clip, no callback runs.
 */
#include "game/npc/FallClip.h"

#include <algorithm>
#include <array>
#include <functional>
#include <vector>

#include "engine/animation/Animator.h"
#include "engine/animation/ClipSet.h"

namespace FallClip {
namespace {

using Pose = std::function<const Placement&(HumanBone bone)>;

// Until `isOver` says so, or the clip ends. Returns the share of it that has passed.
float FollowPose(const Animator& figure, const std::string& clipId,
                 const std::function<bool(const Pose& pose)>& isOver) {
  constexpr float kStep = 1 / 30.0f;  // seconds
  const std::shared_ptr<ClipSet> clips = figure.controller ? figure.controller->clips : nullptr;
  const AnimationClip* const fall = clips ? clips->Find(clipId) : nullptr;
  if (!fall) return 0;
  const std::vector<std::string>& names = clips->NodeNames();
  std::vector<Placement> pose(names.size());
  const Pose at = [&](HumanBone bone) -> const Placement& {
    return pose[std::ranges::find(names, NodeNameOf(bone)) - names.begin()];
  };
  float seconds = 0;
  for (; seconds < fall->Seconds(); seconds += kStep) {
    fall->Sample(seconds, pose);
    if (isOver(at)) break;
  }
  return seconds / fall->Seconds();
}

float Follow(const Animator& figure, const std::string& clipId,
             const std::function<bool(const Placement& hips)>& isOver) {
  return FollowPose(figure, clipId, [&isOver](const Pose& pose) { return isOver(pose(HumanBone::Hips)); });
}

struct Lying {
  Vec3 hips;
  Vec3 toHead;
};

// The callback doesn't stop the loop, so each sample overwrites the one before and the last
// remains.
Lying EndOf(const Animator& figure, const std::string& clipId) {
  std::optional<Quat> upright;
  Lying end;
  Follow(figure, clipId, [&](const Placement& hips) {
    if (!upright) upright = hips.rotation;
    // The turn since the first sample, applied to straight up: still up while he stands, level
    // once he lies flat.
    end = {hips.position, hips.rotation * Inverse(*upright) * Vec3::Up};
    return false;
  });
  return end;
}

}  // namespace

float MomentOfHeight(const Animator& figure, const std::string& clipId, float metres) {
  return Follow(figure, clipId, [metres](const Placement& hips) { return hips.position.y <= metres; });
}

float FrontShown(const Animator& figure, const std::string& clipId, Vec3 way) {
  constexpr float kDown = 0.25f;  // metres
  // The clip's poses are in the figure's own axes, so the world's direction is brought into them
  // first.
  const Vec3 towards = Normalize(Flat(Inverse(figure.Object().Rotation()) * way));
  std::optional<Quat> upright;
  float sum = 0;
  int steps = 0;
  Follow(figure, clipId, [&](const Placement& hips) {
    if (!upright) upright = hips.rotation;
    sum += Dot(hips.rotation * Inverse(*upright) * Vec3::Forward, towards);
    ++steps;
    // Stops once the hips are down, or the time he spends lying would weigh in the mean.
    return hips.position.y < kDown;
  });
  // With no sample the sum is 0, and dividing by 1 keeps it so.
  return sum / static_cast<float>(std::max(steps, 1));
}

float KneesBent(const Animator& figure, const std::string& clipId) {
  constexpr float kDown = 0.35f;  // metres
  constexpr float kFolded = 100;  // degrees
  std::optional<std::array<Quat, 2>> straight;
  float most = 0;
  FollowPose(figure, clipId, [&](const Pose& pose) {
    const std::array knees{pose(HumanBone::LeftLowerLeg).rotation, pose(HumanBone::RightLowerLeg).rotation};
    if (!straight) straight = knees;
    // The mean of both knees as a share of 100 degrees: 100 and 60 give 160 / 200 = 0.8.
    most = std::max(most, (Angle((*straight)[0], knees[0]) + Angle((*straight)[1], knees[1])) / (2 * kFolded));
    return pose(HumanBone::Hips).position.y < kDown;
  });
  return std::min(most, 1.0f);
}

Vec3 WayOfLying(const Animator& figure, const std::string& clipId) {
  constexpr float kLying = 0.6f;  // some stay on their seats
  const Vec3 way = Flat(EndOf(figure, clipId).toHead);
  // The flat part of a unit vector is the sine of his tilt, so 0.6 means about 37 degrees from
  // upright; one who stays seated tilts less.
  return Length(way) > kLying ? figure.Object().Rotation() * Normalize(way) : Vec3::Zero;
}

float SolesShown(const Animator& figure, const std::string& clipId, Vec3 eye) {
  const Vec3 hips = figure.Object().ToWorld(EndOf(figure, clipId).hips);
  return Dot(WayOfLying(figure, clipId), Normalize(Flat(hips - eye)));
}

}  // namespace FallClip
