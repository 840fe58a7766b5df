#include "game/modes/pvp/match/Bearing.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "game/combat/HitInfo.h"
#include "game/core/GameUtil.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/NpcPropEntity.h"
#include "game/data/rows/WeaponPartsEntity.h"
#include "game/npc/Face.h"
#include "game/npc/HumanSkeleton.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcModelController.h"
#include "game/npc/NpcPropController.h"

namespace {

constexpr Vec3 kEyepieceOfScope{0, 0.04f, -0.1f};  // from where it is mounted

// Degrees by which he bends towards the gun.
constexpr float kSpineAhead = 16;
constexpr float kChestAhead = 22;
constexpr float kShoulderUp = 52;
constexpr float kNeckAhead = 50;
constexpr float kNeckAside = 12;
// Of his face, in the axes of the gun.
const Quat kGaze = Quat::Euler(2, 8, -24);

// For each metre down: or his upper arm would lie before the butt.
constexpr float kRightElbowAside = 1.5f;
constexpr float kLeftElbowAside = 0.3f;

// Metres.
constexpr float kHalfBetweenEyes = 0.034f;
constexpr float kEyeBesideScope = 0.008f;  // or his cheek would have no room
constexpr float kEyeBehindScope = 0.07f;
constexpr float kFarthestBack = 0.08f;  // then the butt is in his shoulder

// Where all clips hold the fore-end, from the grip. As one goes over into the next, the hand would leave it.
constexpr Vec3 kWristAtForeEnd{-0.068f, -0.029f, 0.215f};
const Quat kPalmAtForeEnd{-0.3136f, 0.0881f, 0.9451f, -0.0273f};

// Beyond what the clips show.
constexpr float kDegreesOfFingers = -50;  // round the grip

constexpr float kSecondsOfJolt = 0.6f;

// As the next clip begins, he still has it at his shoulder for a while.
bool IsUp(const SceneObject& gun, const Animator& figure) {
  constexpr float kBelowShoulder = 0.12f;
  return gun.Position().y > figure.Bone(HumanBone::RightUpperArm)->Position().y - kBelowShoulder;
}

// From where his elbow points to `wanted`.
Vec3 BendTowards(Vec3 wanted, float share, const Animator& figure, HumanBone lowerArm, HumanBone hand) {
  const Vec3 bend = Normalize(figure.Bone(lowerArm)->Position() - figure.Bone(hand)->Position());
  return Lerp(bend, Normalize(wanted), share);
}

}  // namespace

void Bearing::Wince(const Blow& blow) {
  constexpr float kDegreesAMetre = 130;  // from the middle of his body
  const auto* const person = Object().Find<NpcController>();
  const NpcModelController* const body = person ? person->npcModelCtrl.Get() : nullptr;
  if (!body) return;
  secondsSinceHit = 0;
  holding = 0;
  shot = Normalize(Flat(blow.direction));
  const Vec3 aside = Flat(blow.point - Object().Position());
  twist = Cross(aside, shot) * kDegreesAMetre;
  Face& face = body->Object().FindOrAdd<Face>();
  face.Gasp();
  face.isInPain = true;
  const SceneObject* const chest = person->animator->Bone(HumanBone::Chest);
  if (blow.hitType != HitType::Bullet || !body->curHitInfo || !chest) return;
  wound = body->curHitInfo->hitPoint;
  isWithinReach = blow.hitPos == HitPos::Body || blow.hitPos == HitPos::Hips || blow.hitPos == HitPos::Egg;
  outOfWound = Inverse(chest->Rotation()) * -shot;
}

void Bearing::OnLateFrame() {
  constexpr float kSecondsToAim = 0.2f;
  constexpr float kSecondsToWound = 0.3f;
  pose.TakeBack();
  const auto* const person = Object().Find<NpcController>();
  if (!person || !person->animator || !person->npcModelCtrl || person->IsLimp()) {
    aiming = gripping = holding = 0;
    return;
  }
  const float passed = Time().Delta();
  secondsSinceHit += passed;
  const bool isJolted = secondsSinceHit < kSecondsOfJolt;
  const Animator& figure = *person->animator;
  const NpcPropController* const held = person->npcModelCtrl->curPropCtrl.Get();
  const bool isAtCheek = aims || (aiming > 0 && held && held->propModel && IsUp(*held->propModel, figure));
  aiming = MoveTowards(aiming, isAtCheek ? 1.0f : 0.0f, passed / kSecondsToAim);
  holding = MoveTowards(holding, aims || !wound || !isWithinReach || !person->IsAlive() ? 0.0f : 1.0f,
                        passed / kSecondsToWound);

  gripping = MoveTowards(gripping, holdsForeEnd ? 1.0f : 0.0f, passed / kSecondsToAim);
  if (isJolted && person->IsAlive()) Jolt(figure);
  if (wound && person->IsAlive() && runs) Limp(figure);
  if (aiming > 0 && held && held->propModel) LookThroughScope(figure, *held);
  if (gripping > 0 && held && held->propModel) HoldForeEnd(figure, *held->propModel);
  if (holding > 0 && wound) HoldWound(figure);
  if (person->humanSkeleton) person->humanSkeleton->Follow(figure);
}

void Bearing::Jolt(const Animator& figure) {
  constexpr float kSecondsBack = 0.08f;
  constexpr float kHeldUntil = 0.25f;
  constexpr float kLean = 15;
  constexpr float kWhip = 20;  // of his head, the other way
  constexpr float kKnees = 0.05f;
  const float share = SmoothStep(Clamp01(secondsSinceHit / kSecondsBack)) *
                      SmoothStep(InverseLerp(kSecondsOfJolt, kHeldUntil, secondsSinceHit));
  const Vec3 back = Cross(Vec3::Up, shot);
  const Quat half = Quat::AngleAxis(Length(twist) * share / 2, Normalize(twist)) * Quat::AngleAxis(kLean * share, back);
  pose.Turn(figure, HumanBone::Hips, {}, kKnees * share);
  pose.Turn(figure, HumanBone::Spine, half);
  pose.Turn(figure, HumanBone::Chest, half);
  pose.Turn(figure, HumanBone::Head, Quat::AngleAxis(-kWhip * share, back));
}

// One leg carries him for a shorter time than the other.
void Bearing::Limp(const Animator& figure) {
  constexpr float kDip = 0.07f;  // metres
  constexpr float kLean = 9;
  const float step = std::max(0.0f, std::sin(figure.NormalizedTime() * 2 * kPi));
  pose.Turn(figure, HumanBone::Hips, Quat::AngleAxis(-kLean * step, Object().Forward()), kDip * step);
  pose.Turn(figure, HumanBone::Chest, Quat::AngleAxis(kLean * step, Object().Forward()));
}

void Bearing::HoldForeEnd(const Animator& figure, const SceneObject& gun) {
  const SceneObject* const palm = figure.Bone(HumanBone::LeftHand);
  if (!palm) return;
  pose.PutHand(figure, HumanBone::LeftHand, Lerp(palm->Position(), gun.ToWorld(kWristAtForeEnd), gripping),
               Slerp(palm->Rotation(), gun.Rotation() * kPalmAtForeEnd, gripping),
               BendTowards(-gun.Right() * kLeftElbowAside - gun.Up(), aiming, figure, HumanBone::LeftLowerArm,
                           HumanBone::LeftHand));
}

void Bearing::HoldWound(const Animator& figure) {
  constexpr float kPalm = 0.085f;        // from the wrist
  constexpr float kBeforeChest = 0.22f;  // or it would sink into his clothes
  const SceneObject* const palm = figure.Bone(HumanBone::LeftHand);
  const SceneObject* const chest = figure.Bone(HumanBone::Chest);
  if (!palm || !chest) return;
  const Vec3 out = chest->Rotation() * outOfWound;
  const Vec3 fingers = Normalize(Cross(Vec3::Up, out) - Vec3::Up * 0.3f);
  const Quat onWound =
      Quat::LookRotation(fingers, out) * Inverse(Quat::LookRotation(-palm->Right(), palm->Up())) * palm->Rotation();
  const float depth = Dot(wound->Position() - chest->Position(), out);
  const Vec3 wrist = wound->Position() + out * (kBeforeChest - depth) - fingers * kPalm;
  pose.PutHand(figure, HumanBone::LeftHand, Lerp(palm->Position(), wrist, holding),
               Slerp(palm->Rotation(), onWound, holding), -Object().Right() - Vec3::Up * 0.6f);
}

void Bearing::LookThroughScope(const Animator& figure, const NpcPropController& held) {
  constexpr float kStillLow = 0.5f;  // the cosine of the angle to where he looks: as he rises, his gun comes up
  constexpr float kLevel = 0.8f;
  const SceneObject* const eyes = figure.Bone("eyes");
  const WeaponPartsEntity* const parts = ConfigManager::Instance().GetWeaponPartsEntity(held.npcPropEntity->name);
  if (!eyes || !parts) return;
  const SceneObject& gun = *held.propModel;
  const Quat aim = gun.Rotation();
  const Vec3 bore = gun.Forward();
  const Vec3 right = gun.Right();
  const float share = aiming * InverseLerp(kStillLow, kLevel, Dot(bore, Object().Forward()));
  const Vec3 eyepiece = gun.ToWorld(GameUtil::ToVector3(parts->scopeGamePosition) + kEyepieceOfScope);
  const SceneObject& hand = *figure.Bone(HumanBone::RightHand);
  const Vec3 wrist = hand.Position();
  const Quat turned = hand.Rotation();
  const Vec3 bend =
      BendTowards(right * kRightElbowAside - gun.Up(), share, figure, HumanBone::RightLowerArm, HumanBone::RightHand);

  pose.Turn(figure, HumanBone::Spine, Quat::AngleAxis(kSpineAhead * share, right));
  pose.Turn(figure, HumanBone::Chest, Quat::AngleAxis(kChestAhead * share, right));
  pose.Turn(figure, HumanBone::RightShoulder, Quat::AngleAxis(kShoulderUp * share, bore));
  pose.Turn(figure, HumanBone::Neck,
            Quat::AngleAxis(-kNeckAside * share, bore) * Quat::AngleAxis(kNeckAhead * share, right));
  pose.Turn(figure, HumanBone::Head, Slerp(Quat(), aim * kGaze * Inverse(eyes->Rotation()), share));

  const Vec3 eye = eyes->Position() + eyes->Right() * kHalfBetweenEyes;
  Vec3 way = eye + right * kEyeBesideScope + bore * kEyeBehindScope - eyepiece;
  way -= bore * std::min(Dot(way, bore) + kFarthestBack, 0.0f);
  pose.PutHand(figure, HumanBone::RightHand, wrist + way * share, turned, bend);
  if (SceneObject* const fingers = figure.Bone("right_fingers")) {
    pose.Turn(*fingers, Quat::AngleAxis(kDegreesOfFingers * share, fingers->Forward()));
  }
}
