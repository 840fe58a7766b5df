/*
 * Reads a figure's posture from its hips and feet, and bends one who dies without a clip into a
 * slumped pose. Begin turns the animator off and records for each bone where its turn starts and
 * ends; OnFrame then moves the bones from one to the other. End only removes the component: the
 * animator stays off and the bones stay as they are.
 */
#include "game/npc/Slump.h"

#include <algorithm>
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"

namespace {

// Of the hips, in metres.
constexpr float kLowestUpright = 0.82f;
constexpr float kLowestAtFullHeight = 0.945f;
constexpr float kShortestStanding = 0.62f;  // from the lower foot
constexpr float kHighestDown = 0.7f;
constexpr float kLowestSeated = 0.3f;
constexpr float kLeastReachOfLegs = 0.22f;  // in front of them

constexpr float kSagSeconds = 0.7f;
constexpr float kWeightOfPush = 0.7f;  // against the forward pull of his own weight
constexpr float kArmDegrees = 25;
constexpr std::pair<HumanBone, float> kDegreesOfTrunk[] = {
    {HumanBone::Spine, 22}, {HumanBone::Chest, 20}, {HumanBone::Neck, 16}, {HumanBone::Head, 22}};
constexpr std::pair<HumanBone, float> kDegreesAgainstBackrest[] = {
    {HumanBone::Chest, 12}, {HumanBone::Neck, 20}, {HumanBone::Head, 28}};

// In the figure's own space, so heights count from its object and z points ahead. A missing bone
// gives zero, by which the figure counts as down and not upright.
Vec3 PlaceOf(const Animator& figure, HumanBone bone) {
  const SceneObject* const node = figure.Bone(bone);
  return node ? figure.Object().ToLocal(node->Position()) : Vec3::Zero;
}

}  // namespace

bool IsUpright(const Animator& figure) { return PlaceOf(figure, HumanBone::Hips).y >= kLowestUpright; }

bool IsAtFullHeight(const Animator& figure) { return PlaceOf(figure, HumanBone::Hips).y >= kLowestAtFullHeight; }

bool IsAstride(const Animator& figure) {
  const float hips = PlaceOf(figure, HumanBone::Hips).y;
  const float foot = std::min(PlaceOf(figure, HumanBone::LeftFoot).y, PlaceOf(figure, HumanBone::RightFoot).y);
  // Hips at 0.9 with the lower foot at 0.35 leave 0.55, so he is astride; with that foot at 0.1
  // there are 0.8 between them, and he stands.
  return hips >= kLowestUpright && hips - foot < kShortestStanding;
}

bool IsDown(const Animator& figure) { return PlaceOf(figure, HumanBone::Hips).y < kHighestDown; }

bool IsSeated(const Animator& figure) {
  const Vec3 hips = PlaceOf(figure, HumanBone::Hips);
  // The foot farther back decides, so one who kneels with a foot behind his hips isn't seated.
  const float reach =
      std::min(PlaceOf(figure, HumanBone::LeftFoot).z, PlaceOf(figure, HumanBone::RightFoot).z) - hips.z;
  return IsDown(figure) && hips.y > kLowestSeated && reach > kLeastReachOfLegs;
}

void Slump::Begin(Animator& figure, Vec3 push, Seat seat) {
  figure.SetEnabled(false);
  SceneObject& body = figure.Object();
  Slump& slump = body.Add<Slump>();
  slump.figure = &figure;
  if (seat == Seat::Backrest) {
    constexpr float kRoll = 0.5f;  // to the side to which he is pushed
    const Vec3 axis = Normalize(-body.Right() - body.Forward() * (kRoll * Dot(Normalize(Flat(push)), body.Right())));
    for (const auto& [bone, degrees] : kDegreesAgainstBackrest) slump.Add(figure.Bone(bone), axis, degrees);
  } else {
    // The push weighs less than 1, so even one straight from the front leaves 0.3 of the forward
    // lean, and the sum doesn't vanish.
    const Vec3 axis = Normalize(Cross(body.Up(), body.Forward() + Normalize(Flat(push)) * kWeightOfPush));
    for (const auto& [bone, degrees] : kDegreesOfTrunk) slump.Add(figure.Bone(bone), axis, degrees);
  }
  for (const HumanBone arm : {HumanBone::LeftUpperArm, HumanBone::RightUpperArm}) {
    slump.Add(figure.Bone(arm), body.Right(), kArmDegrees);
  }
}

bool Slump::End(Animator& figure) {
  Slump* const slump = figure.Object().Find<Slump>();
  if (slump) Destroy(*slump);
  return slump != nullptr;
}

void Slump::OnFrame() {
  if (!figure || seconds >= kSagSeconds) return;
  seconds += Time().Delta() * figure->speed;
  const float left = 1 - std::min(seconds / kSagSeconds, 1.0f);
  // Halfway through, left is 0.5 and share already 0.875.
  const float share = 1 - left * left * left;  // the blow comes first
  for (const Bend& bend : bends) {
    if (bend.bone) bend.bone->SetLocalRotation(Slerp(bend.from, bend.to, share));
  }
}

void Slump::Add(SceneObject* bone, Vec3 worldAxis, float degrees) {
  if (!bone) return;
  const Quat from = bone->LocalRotation();
  // The world axis is brought into the bone's own space, because the turn is multiplied on after
  // the bone's present rotation.
  bends.push_back({bone, from, from * Quat::AngleAxis(degrees, Inverse(bone->Rotation()) * worldAxis)});
}
