/*
 * Puts a dead body into a given posture on the ground, at a wall, over a rail or in water, and
 * tells whether it has room there. The constructor measures how far the trunk bulges forward; Lay
 * turns a frame to the ground, sets the trunk and then the limbs, which are fitted to the ground
 * below them and to that bulge. Fits judges the result by `floor`, `highest` and `held`, so Lay or
 * StayAsHeLies must come before it. BonePlaces can save a pose beforehand and bring it back.
 */
#include "game/npc/LaidBody.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/Animator.h"
#include "engine/district/District.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/Ragdoll.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/Layers.h"
#include "game/core/Water.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcModelController.h"

namespace {

using enum HumanBone;

// Ground that differs by less than this still counts as the same place to lie on.
constexpr float kStep = 0.45f;
constexpr float kTrunk = 0.6f;
constexpr float kArmsReach = 0.5f;
constexpr float kEvenBank = 0.12f;
constexpr float kHighestPillow = 0.2f;  // under a limb: what is higher stands beside him

constexpr float kUpperEnd = -0.35f;  // of a trunk, from the spine's joint
// Slices run from the upper end towards the hips: a place at x = -0.12 is 0.23 below that end and
// falls into slice 4.
constexpr float kSlice = 0.05f;

}  // namespace

// With all that he wears.
LaidBody::Front LaidBody::FrontOf(const NpcController& person) {
  // Only a strip along the middle counts, 10 cm to each side of it.
  constexpr float kAcross = 0.1f;
  Front front{};
  const SkinnedMeshRenderer* const skin = person.npcModelCtrl->GetEnableSMR();
  if (!skin || !skin->mesh) return front;
  const auto spine = std::ranges::find(skin->bones, person.animator->Bone(Spine), &Ref<SceneObject>::Get);
  if (spine == skin->bones.end()) return front;
  // Leads from the resting mesh into the spine's space, so the measure doesn't depend on his
  // present pose.
  const Mat4& toSpine = skin->mesh->bindPoses[spine - skin->bones.begin()];
  const float scale = LargestScale((*spine)->WorldMatrix());
  for (const Vec3 place : skin->mesh->positions) {
    const Vec3 at = toSpine.TransformPoint(place);
    const int slice = FloorToInt((at.x - kUpperEnd) / kSlice);
    if (std::abs(at.y) > kAcross || slice < 0 || slice >= std::ssize(front)) continue;
    front[slice] = std::max(front[slice], at.z * scale);
  }
  return front;
}

// Turns and the place of the hips are enough, since laying a body moves no other bone from its
// joint. The figure must have hips; other bones may be missing.
BonePlaces BonePlaces::Of(const Animator& figure) {
  BonePlaces places{figure.Bone(Hips), figure.Bone(Hips)->Position(), {}};
  for (int number = 0; number <= static_cast<int>(RightToes); ++number) {
    SceneObject* const bone = figure.Bone(static_cast<HumanBone>(number));
    if (bone) places.turns.emplace_back(bone, bone->LocalRotation());
  }
  return places;
}

void BonePlaces::Restore() const {
  for (const auto& [bone, turn] : turns) bone->SetLocalRotation(turn);
  hips->SetPosition(place);
}

std::vector<Vec3> LaidBody::PlacesOfDeadAbout(const NpcController& person) {
  constexpr float kReach = 5;  // metres
  std::vector<Vec3> places;
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return places;
  for (const NpcController* const other : mission->Object().FindAllBelow<NpcController>()) {
    // The person himself counts even before he is on the layer of the dead.
    const bool isDead = other == &person || other->Object().layer == Layer_Dead;
    if (!isDead || !other->animator || !other->animator->Bone(HumanBone::Hips)) continue;
    const auto at = [other](HumanBone bone) { return other->animator->Bone(bone)->Position(); };
    if (Distance(at(HumanBone::Hips), person.Object().Position()) > kReach) continue;
    // Two places for each part: its middle and its far end.
    for (const auto& [from, to] : kParts) places.insert(places.end(), {(at(from) + at(to)) / 2, at(to)});
  }
  return places;
}

bool LaidBody::HasGroundBelowHead(const NpcController& person) {
  constexpr float kToCrown = 0.15f;
  constexpr float kReach = 0.45f;
  const SceneObject& head = *person.animator->Bone(Head);
  // A bone's x points against its length, so going against it leads from the head's joint to the
  // crown. Ground that is only a water surface doesn't count.
  const auto ground =
      Physics().RayNearest({head.Position() - head.Right() * kToCrown, -Vec3::Up}, kReach, kGroundOfTheDead);
  return ground && !Water::IsSurface(ground->point);
}

LaidBody::LaidBody(const NpcController& person) : animator(*person.animator), wearer(&person), front(FrontOf(person)) {}

// The order matters: `floor` and `highest` come first because GroundBelow reads them, then the
// trunk from the hips up, as each bone carries the next. The limbs come last, for they are fitted
// from where their joints have ended up.
void LaidBody::Lay(const Repose& repose, Vec3 place, Vec3 towardsHead, float top) {
  middle = place;
  floor = place.y;
  held = repose.held;
  // Rays for the ground start this far over the floor, clear of what he lies on: 0.725 for a top
  // of 0.5.
  highest = std::max(kStep, top + kStep / 2);
  frame = Quat::LookRotation(towardsHead);
  const Vec3 above = place + Vec3::Up * kStep;
  const float rise = GroundBelow(above + frame * Vec3::Forward * kTrunk) - floor;
  // A greater difference is a step or an edge, and the frame stays level.
  if (held == Held::ByGround && std::abs(rise) < kStep) {
    const Vec3 aside = frame * Vec3::Right * kArmsReach;
    const float left = GroundBelow(above - aside) - floor;
    const float right = GroundBelow(above + aside) - floor;
    // On an even slope the two sides cancel out: 0.2 and -0.15 leave 0.05. A kerb with 0 and 0.15
    // leaves 0.15 and is no bank.
    const bool isBank = std::abs(left + right) < kEvenBank && std::abs(right) < kStep;  // no kerb
    const Vec3 along = towardsHead * kTrunk + Vec3::Up * rise;
    frame = Quat::LookRotation(along, isBank ? Cross(along, aside + Vec3::Up * right) : Vec3::Up);
  }
  Bone(Hips).SetPosition(place + Vec3::Up * top + frame * Vec3::Up * repose.hips);
  Turn(Hips, repose.lap);
  // The spine gets the sum of lap and chest, a direction between them, so that the bend is shared
  // out. The neck does the same for chest and head.
  Turn(Spine, {repose.lap.along + repose.chest.along, repose.lap.front + repose.chest.front});
  Turn(Chest, repose.chest);
  Turn(Neck, {repose.chest.along + repose.head.along, repose.chest.front + repose.head.front});
  Turn(Head, repose.head);
  // After the trunk, because it measures from the chest, and before the limbs, because it moves
  // their joints.
  if (held == Held::ByWall) LeanBack();
  LayArm({LeftUpperArm, LeftLowerArm, LeftHand}, repose.leftArm);
  LayArm({RightUpperArm, RightLowerArm, RightHand}, repose.rightArm);
  LayLeg({LeftUpperLeg, LeftLowerLeg, LeftFoot}, repose.leftLeg);
  LayLeg({RightUpperLeg, RightLowerLeg, RightFoot}, repose.rightLeg);
}

void LaidBody::StayAsHeLies() {
  held = Held::ByGround;
  middle = At(Hips);
  floor = middle.y;
  // The hips' height serves as a provisional floor, so that the search starts 0.45 above them; the
  // ground found there then replaces it.
  highest = kStep;
  floor = middle.y = GroundBelow(middle);
}

bool LaidBody::Fits() const {
  constexpr float kRadius = 0.05f;
  constexpr float kLift = 0.06f;  // off what he lies on
  constexpr float kFromJoint = 0.2f;
  constexpr float kSkull = 0.2f;
  const auto isFree = [&](Vec3 joint, Vec3 end) {
    // The first fifth is left out, where a part is still inside its neighbour.
    const Vec3 from = Lerp(joint, end, kFromJoint);
    const Vec3 way = end - from;
    PlacedShape flesh;
    flesh.pose = {from + way / 2 + Vec3::Up * kLift, Quat::FromTo(Vec3::Right, Normalize(way))};
    flesh.halfSize = {Length(way) / 2, 0, 0};
    flesh.radius = kRadius;
    // Not every post of the city has a shape.
    const Ray along{from + Vec3::Up * kLift, Normalize(way)};
    // Over a rail this isn't asked, as the rail itself may cross the line.
    if (held != Held::ByRail && District::SightAlong(along, Length(way)) < Length(way)) return false;
    std::vector<Ref<Collider>> touched;
    Physics().ShapeAll(flesh, kSolidToTheDead, touched);
    // His own colliders may touch; those of anybody or anything else may not.
    return std::ranges::all_of(
        touched, [&](const Ref<Collider>& thing) { return thing->Object().FindAbove<NpcController>() == wearer; });
  };
  constexpr float kTrunkOverGround = 0.32f;
  const auto isHeld = [&](HumanBone part) {
    const float ground = GroundBelow(At(part));
    // The ground under him must not fall away by a step. On the ground, the part must also be near
    // it, so that he doesn't lie across a gap or on something narrow.
    return floor - ground < kStep && (held != Held::ByGround || At(part).y - ground < kTrunkOverGround);
  };
  // Nor may one stand right at him, as it would hide him.
  const auto isAlone = [&](HumanBone part) {
    constexpr float kHeight = 0.3f;
    constexpr float kRoom = 0.8f;
    constexpr int kSides = 8;
    for (int side = 0; side < kSides; ++side) {
      const Ray way{At(part) + Vec3::Up * kHeight, Quat::Euler(0, 360.0f * side / kSides, 0) * Vec3::Forward};
      if (District::SightAlong(way, kRoom) < kRoom) return false;
    }
    return true;
  };
  // What is asked depends on the hold: open space around him and ground below his head only on the
  // ground, support from below everywhere but over a rail. Skull and limbs must be free in every
  // case.
  return (held != Held::ByGround ||
          (HasGroundBelowHead(*wearer) && std::ranges::all_of(std::array{Head, Chest, Hips}, isAlone))) &&
         (held == Held::ByRail || std::ranges::all_of(std::array{Hips, Chest, Head}, isHeld)) &&
         isFree(At(Head), At(Head) - Bone(Head).Right() * kSkull) &&
         std::ranges::all_of(kParts, [&](const auto& part) { return isFree(At(part.first), At(part.second)); });
}

void LaidBody::HoldStill(NpcController& person) {
  // An animator that ran on would write its clip over the pose.
  person.animator->SetEnabled(false);
  person.npcModelCtrl->SetRagdollState(RagdollState::Ragdolled);
  person.npcModelCtrl->Limbs().SetLimp(false);
}

// However stout he is, and whether the wall leans or has a plinth.
void LaidBody::LeanBack() const {
  constexpr float kBack = 0.13f;  // from the chest's bone to his skin
  constexpr float kFarthest = 0.6f;
  const Vec3 way = frame * Vec3::Forward;
  const auto wall = Physics().RayNearest({At(Chest), way}, kFarthest, kSolidToTheDead);
  // With the wall 0.30 ahead of the chest he moves 0.17 towards it; at 0.08 he moves 0.05 away.
  // Without a wall in reach he stays where he is.
  if (wall) Bone(Hips).SetPosition(At(Hips) + way * (wall->distance - kBack));
}

SceneObject& LaidBody::Bone(HumanBone bone) const { return *animator.Bone(bone); }

// A bone's x points against its length, and its z to his front.
void LaidBody::Point(HumanBone bone, Vec3 along, Vec3 front) const {
  // Takes out the share of `front` that runs along the bone. `along` must have length 1, and
  // `front` must not be parallel to it, or nothing would be left to face.
  const Vec3 square = front - along * Dot(front, along);
  Bone(bone).SetRotation(Quat::LookRotation(square, Cross(square, -along)));
}

void LaidBody::Turn(HumanBone bone, const Repose::Trunk& part) const {
  Point(bone, Normalize(frame * part.along), frame * part.front);
}

float LaidBody::GroundBelow(Vec3 point) const {
  constexpr float kDeep = 1.5f;
  const Vec3 from{point.x, std::max(point.y, floor + highest), point.z};
  // Where nothing is found, the answer is 1.5 below the floor, which Fits treats as a drop.
  return DrawnGroundBelow(from, from.y - floor + kDeep).value_or(floor - kDeep);
}

// So that its end lies as high over the ground there as it would on a level one, but not in it. Beyond a rail there
// may be none, and in water it hangs.
Vec3 LaidBody::Rest(HumanBone bone, HumanBone end, Vec3 wanted, float thickness) const {
  constexpr float kSteepest = 0.96f;
  const Vec3 from = At(bone);
  const float length = Distance(from, At(end));
  const Vec3 way = Normalize(frame * wanted);
  if (held == Held::ByWater) return way;
  const Vec3 reached = from + way * length;
  // Ground that is more than 0.2 above the limb's end is taken for something beside him, and the
  // limb isn't lifted onto it.
  const float ground = std::min(GroundBelow(reached), reached.y + kHighestPillow);
  const Vec3 up = frame * Vec3::Up;
  // The height of the frame's tilted plane below that end; on level ground it is simply the floor.
  const float slope = floor - Dot(Flat(up), reached - middle) / up.y;
  const float drop = held == Held::ByRail ? 0 : std::max(0.0f, slope - ground);
  // With the end at 0.10 over a floor of 0, ground at -0.2 lets it down to -0.10, as high above it
  // as before. Ground at 0.1 lifts it to 0.155 for a thickness of 0.055.
  const float height = std::max(ground + thickness, reached.y - drop);
  // The sine of the limb's slope. The level part below completes it to length 1, and the limit
  // keeps at least 0.28 of that level.
  const float rise = Clamp((height - from.y) / length, -kSteepest, kSteepest);
  return Normalize(Flat(way)) * std::sqrt(1 - rise * rise) + Vec3::Up * rise;
}

void LaidBody::LayArm(const Bones& bones, const Repose::Limb& limb) const {
  // The side to which the arm folds, which both bones face. The posture must not give both the
  // same direction, as this would be zero.
  const Vec3 bend = frame * (Normalize(limb.lower) - Normalize(limb.upper));
  const Vec3 upper = Rest(bones[0], bones[1], limb.upper, 0.055f);
  Point(bones[0], upper, bend);
  // Measured only now, since the elbow has moved with the upper arm.
  const Vec3 lower = Rest(bones[1], bones[2], limb.lower, 0.045f);
  Point(bones[1], lower, bend);
  Bone(bones[2]).SetLocalRotation(Quat());
  LiftOffFront(bones, bend);
}

// How far forward an arm must come there to lie on it; less than nothing if it hovers.
float LaidBody::SunkInFront(Vec3 place) const {
  constexpr float kArm = 0.045f;
  constexpr float kWide = 1.5f;  // of its depth
  const SceneObject& spine = Bone(Spine);
  const Vec3 fromSpine = place - spine.Position();
  const int slice = FloorToInt((Dot(fromSpine, spine.Right()) - kUpperEnd) / kSlice);
  const float ahead = Dot(fromSpine, spine.Forward());
  // Behind the spine, or past either end of the profile, there is no front to lie on.
  if (ahead < 0 || slice < 0 || slice >= std::ssize(front)) return -kInfinity;
  const float aside = Dot(fromSpine, spine.Up()) / std::max(kWide * front[slice], kTinyLength);
  if (std::abs(aside) >= 1) return -kInfinity;
  // The trunk's section is taken as half an ellipse. With a depth of 0.12, a place 0.09 aside is
  // halfway out, where the surface is at 0.104; an arm 0.10 ahead then lacks 0.049.
  return front[slice] * std::sqrt(1 - aside * aside) + kArm - ahead;
}

void LaidBody::LiftOffFront(const Bones& arm, Vec3 bend) const {
  constexpr float kElbow = 1.3f;  // of what its middle lacks
  constexpr float kHovers = 0.08f;
  const auto& [shoulder, elbow, wrist] = arm;
  const Vec3 ahead = Bone(Spine).Forward();
  const Vec3 hand = At(wrist);
  const float sunk = SunkInFront(hand);
  const bool isFaceDown = ahead.y < -0.3f;  // then the ground holds his arms
  // A hand that hovers by more than 8 cm, or is beside him, is left alone. One that hovers by less
  // is lowered onto him below, as `sunk` is then negative.
  if (sunk < -kHovers || isFaceDown) return;
  const Vec3 raised = At(elbow) + ahead * (kElbow * std::max(SunkInFront((At(elbow) + hand) / 2), 0.0f));
  Point(shoulder, Normalize(raised - At(shoulder)), bend);
  // Aimed from the elbow's new place at the hand's old one, moved by what it lacked.
  Point(elbow, Normalize(hand + ahead * sunk - At(elbow)), bend);
  // It lies flat there, and doesn't point on into the air.
  const Vec3 way = Normalize(At(wrist) - At(elbow));
  const float rise = Dot(way, ahead);
  if (rise > 0) Bone(wrist).SetRotation(Quat::FromTo(way, way - ahead * rise) * Bone(wrist).Rotation());
}

void LaidBody::LayLeg(const Bones& bones, const Repose::Limb& limb) const {
  constexpr float kPointed = 0.75f;  // the foot, against straight ahead
  // The other way round than in an arm, because a knee points out of the bend.
  const Vec3 knee = frame * (Normalize(limb.upper) - Normalize(limb.lower));
  const Vec3 upper = Rest(bones[0], bones[1], limb.upper, 0.075f);
  Point(bones[0], upper, knee);
  const Vec3 lower = Rest(bones[1], bones[2], limb.lower, 0.07f);
  Point(bones[1], lower, knee);
  const Vec3 ahead = Normalize(knee - lower * Dot(knee, lower));
  // Against 1 straight ahead, 0.75 along the shin tips the foot by about 37 degrees.
  Vec3 toes = Normalize(ahead + lower * kPointed);
  // Keeps the toes from pointing down into what he lies on.
  toes.y = std::max(toes.y, -0.1f);
  Point(bones[2], Normalize(toes), ahead * kPointed - lower);
}
