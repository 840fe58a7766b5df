#include "game/npc/RestingLimbs.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <span>

#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/Ragdoll.h"
#include "engine/render/SkirtCloth.h"
#include "game/npc/Adrift.h"
#include "game/npc/AnimId.h"
#include "game/npc/LaidBody.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcModelController.h"
#include "game/npc/Slump.h"
#include "game/npc/Support.h"

namespace {

using enum HumanBone;

struct Limb {
  std::array<HumanBone, 3> joints;
  std::array<float, 2> thickness;  // metres, from the middle of the second and the third joint to the skin
  float tip;                       // from the third joint, along that part
  float thicknessOfTip;
};

constexpr std::array<float, 2> kOfArm{0.05f, 0.045f};
constexpr std::array<float, 2> kOfLeg{0.06f, 0.05f};
constexpr Limb kLimbs[] = {{{LeftUpperArm, LeftLowerArm, LeftHand}, kOfArm, 0.15f, 0.025f},
                           {{RightUpperArm, RightLowerArm, RightHand}, kOfArm, 0.15f, 0.025f},
                           {{LeftUpperLeg, LeftLowerLeg, LeftFoot}, kOfLeg, 0.14f, 0.03f},
                           {{RightUpperLeg, RightLowerLeg, RightFoot}, kOfLeg, 0.14f, 0.03f}};

// From his head to his knees: an arm that lies on him stays there. What is no higher than his own middle lies beside
// him.
bool IsOverHimself(const NpcController& person, Vec3 place) {
  constexpr float kHalfHead = 0.13f;  // metres
  constexpr float kHalfTrunk = 0.24f;
  constexpr float kBesideTrunk = 0.18f;
  constexpr float kBesideThigh = 0.13f;
  const auto at = [&](HumanBone bone) { return person.animator->Bone(bone)->Position(); };
  const auto isNear = [&](HumanBone first, HumanBone last, float reach, float reachBeside) {
    const Vec3 from = at(first);
    const Vec3 way = at(last) - from;
    const float share = Clamp01(Dot(Flat(place - from), Flat(way)) / std::max(Dot(Flat(way), Flat(way)), 1e-4f));
    const Vec3 middle = from + way * share;
    return Distance(Flat(place), Flat(middle)) < (place.y > middle.y ? reach : reachBeside);
  };
  return isNear(Head, Chest, kHalfHead, kHalfHead) || isNear(Chest, Hips, kHalfTrunk, kBesideTrunk) ||
         isNear(LeftUpperLeg, LeftLowerLeg, kHalfTrunk, kBesideThigh) ||
         isNear(RightUpperLeg, RightLowerLeg, kHalfTrunk, kBesideThigh);
}

void TurnTo(SceneObject& joint, Vec3 way, float rise) {
  const Vec3 turned = Normalize(Flat(way)) * std::sqrt(1 - rise * rise) + Vec3::Up * rise;
  joint.SetRotation(Quat::FromTo(Normalize(way), turned) * joint.Rotation());
}

// A raised knee falls aside, about the line from his hip to his ankle: one who keeps it up has a rest.
void LayKnee(const NpcController& person, const Limb& leg, HumanBone otherHip, float share) {
  constexpr float kReach = 0.8f;    // metres
  constexpr float kRaised = 0.14f;  // over the ground
  constexpr float kLying = 0.08f;
  constexpr float kSteep = 0.3f;  // of the way in which the knee is bent: what is less lies aside already
  constexpr float kDeepest = -0.3f;
  constexpr float kLeastBend = 0.06f;  // metres
  constexpr float kSitting = 0.2f;
  const auto at = [&](HumanBone bone) { return person.animator->Bone(bone)->Position(); };
  const Vec3 hip = at(leg.joints[0]);
  const Vec3 knee = at(leg.joints[1]);
  const auto ground = DrawnGroundBelow(knee, kReach);
  if (!ground || knee.y - *ground < kRaised || at(Chest).y - at(Hips).y > kSitting) return;
  const Vec3 line = Normalize(at(leg.joints[2]) - hip);
  const Vec3 middle = hip + line * Dot(knee - hip, line);
  const Vec3 bend = Normalize(knee - middle);
  const Vec3 up = Normalize(Vec3::Up - line * line.y);
  if (Dot(bend, up) < kSteep) return;

  const Vec3 across = Cross(line, up);
  const Vec3 aside = across * Sign(Dot(across, hip - at(otherHip) + person.animator->Bone(Hips)->Forward()));
  const float length = Distance(knee, middle);
  const float rise = Clamp((*ground + kLying - middle.y) / length, kDeepest, 1);
  if (length < kLeastBend || rise >= Dot(bend, up)) return;  // he would turn a straight leg, or raise it
  const Vec3 wanted = aside * std::sqrt(1 - rise * rise) + up * rise;
  if (Physics().Between(knee, middle + wanted * length, kSolidToTheDead)) return;
  SceneObject& joint = *person.animator->Bone(leg.joints[0]);
  joint.SetRotation(Slerp(Quat(), Quat::FromTo(bend, wanted), share) * joint.Rotation());
}

void Stretch(const NpcController& person, const std::array<HumanBone, 3>& limb, Vec3 way) {
  for (std::size_t i = 0; i + 1 < limb.size(); ++i) {
    SceneObject& joint = *person.animator->Bone(limb[i]);
    const Vec3 now = person.animator->Bone(limb[i + 1])->Position() - joint.Position();
    joint.SetRotation(Quat::FromTo(Normalize(now), way) * joint.Rotation());
  }
}

// Over a bent leg a long coat would stand like a tent. The ground raises what this sinks into it.
void StretchLeg(const NpcController& person, const Limb& leg, HumanBone otherHip) {
  constexpr float kStraight = 0.9f;  // the cosine of how far a knee is bent
  constexpr float kAside = 0.2f;
  constexpr float kReach = 0.8f;  // metres
  constexpr float kAnkle = 0.08f;
  constexpr float kSteepest = 0.3f;
  const auto at = [&](HumanBone bone) { return person.animator->Bone(bone)->Position(); };
  const auto [hip, knee, ankle] = leg.joints;
  const Vec3 thigh = at(knee) - at(hip);
  const Vec3 shin = at(ankle) - at(knee);
  if (Dot(Normalize(thigh), Normalize(shin)) > kStraight) return;
  const float length = Length(thigh) + Length(shin);
  Vec3 way = Normalize(Normalize(Flat(at(Hips) - at(Chest))) + Normalize(Flat(at(hip) - at(otherHip))) * kAside);
  if (Physics().Between(at(hip), at(hip) + way * length, kSolidToTheDead)) return;
  if (const auto ground = DrawnGroundBelow(at(hip) + way * length, kReach)) {
    way = Normalize(way + Vec3::Up * std::clamp((*ground + kAnkle - at(hip).y) / length, -kSteepest, 0.0f));
  }
  Stretch(person, {hip, knee, ankle}, way);
}

// Of the ground there, or of his own blood on it. Over a kerb its pool lies aslant, and farther off it would lift him.
float SurfaceAt(const NpcController& person, Vec3 place, float ground) {
  constexpr float kThickest = 0.05f;  // metres
  return std::max(ground, std::min(person.HeightOfBlood(place), ground + kThickest));
}

}  // namespace

bool RestingLimbs::LayArmAtSide(NpcController& person, HumanBone upper) {
  constexpr float kBesideHip = 0.2f;  // metres
  constexpr float kOnSide = 0.45f;    // how far his shoulder points up
  constexpr float kOverThigh = 0.3f;  // his fingers would sink into it
  const bool isLeft = upper == LeftUpperArm;
  const auto at = [&](HumanBone bone) { return person.animator->Bone(bone)->Position(); };
  const Vec3 outward = Normalize(at(upper) - at(isLeft ? RightUpperArm : LeftUpperArm));
  if (outward.y > kOnSide) return false;
  const Vec3 way = Normalize(at(isLeft ? LeftUpperLeg : RightUpperLeg) + outward * kBesideHip - at(upper));
  LaidBody::HoldStill(person);
  const HumanBone hand = isLeft ? LeftHand : RightHand;
  Stretch(person, {upper, isLeft ? LeftLowerArm : RightLowerArm, hand}, way);
  SceneObject& palm = *person.animator->Bone(hand);
  palm.SetRotation(Quat::FromTo(-palm.Right(), Normalize(way + outward * kOverThigh)) * palm.Rotation());
  return true;
}

bool RestingLimbs::DropArms(NpcController& person) {
  constexpr float kHighest = 0.32f;  // metres over the ground: from there they come down by themselves
  constexpr float kReach = 1;
  constexpr float kThickness = 0.045f;
  constexpr float kOnHips = 0.2f;   // from their bone to a hand that lies on them
  constexpr float kHanging = 0.1f;  // below his shoulder
  bool hasDropped = false;
  for (const Limb& arm : std::span(kLimbs).first(2)) {
    SceneObject& shoulder = *person.animator->Bone(arm.joints[0]);
    const Vec3 from = shoulder.Position();
    const Vec3 hand = person.animator->Bone(arm.joints[2])->Position();
    const auto ground = DrawnGroundBelow(hand, kReach);
    if (!ground || hand.y - *ground < kHighest || hand.y < from.y - kHanging) continue;
    const bool liesOnHim = IsOverHimself(person, hand);
    const float height = liesOnHim ? person.animator->Bone(Hips)->Position().y + kOnHips : *ground + kThickness;
    const Vec3 lying{hand.x, height, hand.z};
    if (hand.y <= height || (!liesOnHim && Physics().Between(hand, lying, kSolidToTheDead))) continue;
    LaidBody::HoldStill(person);
    shoulder.SetRotation(Quat::FromTo(Normalize(hand - from), Normalize(lying - from)) * shoulder.Rotation());
    hasDropped = true;
  }
  return hasDropped;
}

void RestingLimbs::Raise(const NpcController& person, SceneObject& joint, Vec3 end, float clearance, Ground& ground) {
  constexpr float kDeepest = 0.25f;  // what is higher stands beside him
  constexpr float kSamePlace = 0.002f;
  constexpr float kSteepest = 0.96f;
  if (Distance(end, ground.below) > kSamePlace) {
    ground = {end, DrawnGroundBelow(end + Vec3::Up * kDeepest, 2 * kDeepest).value_or(-kInfinity)};
  }
  const float surface = SurfaceAt(person, end, ground.height);
  const float sunk = surface + clearance - end.y;
  if (sunk <= 0 || sunk > kDeepest) return;
  const Vec3 way = end - joint.Position();
  TurnTo(joint, way, std::min((way.y + sunk) / Length(way), kSteepest));
}

void RestingLimbs::Lower(const NpcController& person, SceneObject& joint, Vec3 end, float clearance,
                         const Ground& ground, float share) {
  constexpr float kHighest = 0.32f;  // what is higher points up on purpose, or hangs from something
  constexpr float kTouching = 0.01f;
  constexpr float kSteepest = 0.8f;
  const float hanging = end.y - SurfaceAt(person, end, ground.height) - clearance;
  if (hanging < kTouching || hanging > kHighest || IsOverHimself(person, end)) return;
  const Vec3 way = end - joint.Position();
  const float rise = (way.y - hanging * share) / Length(way);
  if (rise < way.y / Length(way)) TurnTo(joint, way, std::max(rise, -kSteepest));
}

void RestingLimbs::OnLateFrame() {
  auto* const person = Object().Find<NpcController>();
  if (!person || Object().Find<Adrift>()) return;
  // His weight would pull them down again.
  const Ragdoll& body = person->npcModelCtrl->Limbs();
  constexpr float kSwaying = 0.4f;  // metres a second: some never come to rest, but sway on a bent leg
  if (body.IsLimp() && !body.IsAtRest() && body.Speed() > kSwaying) return;
  const Animator& figure = *person->animator;
  const bool isSettling = seconds <= secondsToSink;
  const bool isFlat = !person->CurVehicle() && !body.muscles.IsSeated() && !figure.Object().Find<Slump>() &&
                      person->CurHitType() != HitType::JZX;
  auto* const coat = figure.Bone(Hips)->Find<SkirtCloth>();
  const bool stretchesLegs = isFlat && isSettling && secondsToSink == 0 && coat && coat->IsLong();
  // His last clip would bend them back in every frame. If he then met something and went limp, he would fling them up.
  const bool isLaidByClip = person->npcModelCtrl->state == RagdollState::Animated && !person->CurVehicle() &&
                            !figure.Object().Find<Slump>() && AnimId(person->curAnimId).family == StateID::Die &&
                            (figure.NormalizedTime() >= 1 || stretchesLegs);
  if (body.IsLimp() || isLaidByClip) LaidBody::HoldStill(*person);
  seconds += Time().RealDelta();
  const float left = secondsToSink - seconds;
  const float share = left > 0 ? std::min(Time().RealDelta() / left, 1.0f) : 1;
  for (std::size_t i = 0; i < std::size(kLimbs); ++i) {
    const auto& [joints, thickness, tip, thicknessOfTip] = kLimbs[i];
    SceneObject& upper = *person->animator->Bone(joints[0]);
    SceneObject& lower = *person->animator->Bone(joints[1]);
    SceneObject& end = *person->animator->Bone(joints[2]);
    const bool sinks = isFlat && (joints[2] == LeftHand || joints[2] == RightHand);
    if (isFlat && !sinks && isSettling) {
      const HumanBone otherHip = joints[0] == LeftUpperLeg ? RightUpperLeg : LeftUpperLeg;
      if (stretchesLegs) StretchLeg(*person, kLimbs[i], otherHip);
      LayKnee(*person, kLimbs[i], otherHip, share);
    }
    Raise(*person, upper, lower.Position(), thickness[0], grounds[i][0]);
    if (sinks) Lower(*person, upper, lower.Position(), thickness[0], grounds[i][0], share);
    Raise(*person, lower, end.Position(), thickness[1], grounds[i][1]);
    if (sinks) Lower(*person, lower, end.Position(), thickness[1], grounds[i][1], share);
    Raise(*person, end, end.Position() - end.Right() * tip, thicknessOfTip, grounds[i][2]);
  }
  // After a cut, his coat lies as it would have fallen on legs that lay there before.
  if (coat && secondsToSink == 0 && isSettling) coat->HangAnew();
}
