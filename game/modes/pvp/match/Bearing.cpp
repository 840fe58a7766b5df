#include "game/modes/pvp/match/Bearing.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/MeshRenderer.h"
#include "game/combat/HitInfo.h"
#include "game/core/GameUtil.h"
#include "game/core/Layers.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/NpcPropEntity.h"
#include "game/data/rows/WeaponPartsEntity.h"
#include "game/npc/Face.h"
#include "game/npc/ForeHand.h"
#include "game/npc/HumanSkeleton.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcModelController.h"
#include "game/npc/NpcPropController.h"

namespace {

constexpr Vec3 kEyepieceOfScope{0, 0.04f, -0.1f};  // from where it is mounted

// How he stands to a gun at his shoulder. The axes are those of the gun, or of his chest: right, up, ahead.
const Quat kChestToGun = Quat::Euler(6, 37, 9);
const Quat kFaceToGun = Quat::Euler(17, 0, -30);
constexpr Vec3 kCollarbone{0.902f, 0.68f, -0.06f};  // its way in the chest: he raises that shoulder to the butt
constexpr Vec3 kNeck{0.013f, 0.75f, 0.66f};
constexpr Vec3 kHollowOfShoulder{-0.037f, -0.01f, 0.045f};  // where the butt lies, from the joint of his arm

constexpr float kHalfBetweenEyes = 0.034f;
constexpr float kScopeBelowEye = 0.034f;  // so that the stock lies below his mouth

// For each metre down.
constexpr float kRightElbowAside = 1;
constexpr float kLeftElbowAside = 0.3f;

// The fore-end lies in his palm, and his fingers come up on its other side.
constexpr Vec3 kUsualForeEnd{0, 0.006f, 0.25f};
const Quat kPalmAtForeEnd = Quat::LookRotation({0.75f, 0.12f, 0.55f}, {-0.25f, -1, 0}) * Quat::AngleAxis(90, Vec3::Up);

// Beyond what the clips show.
constexpr float kDegreesOfFingers = -15;  // round the grip

constexpr float kSecondsOfJolt = 0.6f;

// How he holds a gun that his clips hold upright or beside his ear, in his axes.
constexpr Vec3 kAcrossChest{-0.8f, 0.35f, 0.5f};
constexpr Vec3 kWristBeforeChest{0.12f, -0.08f, 0.26f};  // from that bone

// As the next clip begins, he still has it at his shoulder for a while.
bool IsUp(const SceneObject& gun, const Animator& figure) {
  constexpr float kBelowShoulder = 0.12f;
  return gun.Position().y > figure.Bone(HumanBone::RightUpperArm)->Position().y - kBelowShoulder;
}

// A bone of his trunk, as if it were he: it runs down.
Quat Facing(const SceneObject& bone) { return Quat::LookRotation(bone.Forward(), -bone.Right()); }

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
  holding = MoveTowards(holding, aims || hasWon || !wound || !isWithinReach || !person->IsAlive() ? 0.0f : 1.0f,
                        passed / kSecondsToWound);

  gripping = MoveTowards(gripping, holdsForeEnd ? 1.0f : 0.0f, passed / kSecondsToAim);
  if (isJolted && person->IsAlive()) Jolt(figure);
  if (wound && person->IsAlive() && runs) Limp(figure);
  if (held && held->propModel && person->IsAlive()) ClearFace(figure, *held->propModel);
  if (aiming > 0 && held && held->propModel) LookThroughScope(figure, *held);
  if (gripping > 0 && held && held->propModel) HoldForeEnd(figure, *held);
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

// As he rises, ducks or winces, an upright gun would hide the head that one aims at, and one that points down would
// have its butt in his mouth.
void Bearing::ClearFace(const Animator& figure, const SceneObject& gun) {
  constexpr float kRaised = 0.3f;  // the sine of its angle to the ground
  constexpr float kSteep = 0.6f;
  constexpr Vec3 kButt{0, 0, -0.35f};
  constexpr float kChest = -0.2f;  // metres over the bone of his head
  constexpr float kChin = -0.08f;
  const float slope = gun.Forward().y;
  const float butt = gun.ToWorld(kButt).y - figure.Bone(HumanBone::Head)->Position().y;
  const float nearness = slope > 0 ? 1 : InverseLerp(kChest, kChin, butt);
  const float share = SmoothStep(InverseLerp(kRaised, kSteep, std::abs(slope))) * nearness;
  if (share <= 0) return;
  const Vec3 way{kAcrossChest.x, std::copysign(kAcrossChest.y, slope), kAcrossChest.z};
  const Quat across = Quat::LookRotation(Object().Rotation() * way, Vec3::Up);
  const SceneObject& hand = *figure.Bone(HumanBone::RightHand);
  const Quat turn = Slerp(gun.Rotation(), across, share) * Inverse(gun.Rotation());
  const Vec3 wrist = figure.Bone(HumanBone::Chest)->Position() + Object().Rotation() * kWristBeforeChest;
  pose.PutHand(figure, HumanBone::RightHand, Lerp(hand.Position(), wrist, share), turn * hand.Rotation());
}

void Bearing::HoldForeEnd(const Animator& figure, const NpcPropController& held) {
  const SceneObject* const palm = figure.Bone(HumanBone::LeftHand);
  if (!palm) return;
  const SceneObject& gun = *held.propModel;
  const Vec3 foreEnd = ForeHand::PlaceAt(held.npcPropEntity->name).value_or(kUsualForeEnd);
  const Quat turned = gun.Rotation() * kPalmAtForeEnd;
  const Vec3 wrist = ForeHand::WristFor(figure, gun.ToWorld(foreEnd), turned);
  pose.PutHand(figure, HumanBone::LeftHand, Lerp(palm->Position(), wrist, gripping),
               Slerp(palm->Rotation(), turned, gripping),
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

// Clips point it straight ahead, but he may stand higher or lower than whom he aims at, or still turn to him. A shot's
// kick stays as it is. From high up, its barrel would come through his cover: then it only goes as low as that lets it.
void Bearing::PointAtTarget(const Animator& figure, const SceneObject& gun, float share) {
  constexpr float kFarthest = 60;  // degrees
  constexpr float kShoulderToMuzzle = 1.2f;
  if (!target) return;
  const Vec3 ahead = gun.Forward();
  const Vec3 way = *target - gun.Position();
  if (Angle(ahead, way) > kFarthest) return;
  const auto slopeOf = [](Vec3 direction) { return direction.y / Length(Flat(direction)); };
  if (!fires) lift = slopeOf(way) - slopeOf(ahead);
  const Vec3 shoulder = figure.Bone(HumanBone::RightUpperArm)->Position();
  Vec3 wanted;
  for (const float part : {1.0f, 0.7f, 0.4f}) {
    wanted = Normalize(Flat(way)) + Vec3::Up * (slopeOf(ahead) + lift * part);
    const Vec3 muzzle = shoulder + Normalize(wanted) * kShoulderToMuzzle;
    if (lift >= 0 || !Physics().Between(shoulder, muzzle, LayerMask::Of({Layer_Scene}))) break;
  }
  pose.Turn(figure, HumanBone::RightHand, Slerp(Quat(), Quat::FromTo(ahead, wanted), share));
}

void Bearing::LookThroughScope(const Animator& figure, const NpcPropController& held) {
  constexpr float kStillLow = 0.5f;  // the cosine of the angle to where he looks: as he rises, his gun comes up
  constexpr float kLevel = 0.8f;
  const SceneObject* const eyes = figure.Bone("eyes");
  const WeaponPartsEntity* const parts = ConfigManager::Instance().GetWeaponPartsEntity(held.npcPropEntity->name);
  const MeshRenderer* const shape = held.propModel->FindBelow<MeshRenderer>();
  if (!eyes || !parts || !shape || !shape->mesh) return;
  const SceneObject& gun = *held.propModel;
  const float share = aiming * InverseLerp(kStillLow, kLevel, Dot(gun.Forward(), Object().Forward()));
  PointAtTarget(figure, gun, share);
  const Quat aim = gun.Rotation();
  const Vec3 bore = gun.Forward();
  const Vec3 right = gun.Right();
  const Vec3 eyepiece = gun.ToWorld(GameUtil::ToVector3(parts->scopeGamePosition) + kEyepieceOfScope);
  const Vec3 butt = gun.ToWorld({0, 0, shape->mesh->LocalBounds().min.z});
  const SceneObject& hand = *figure.Bone(HumanBone::RightHand);
  const Vec3 wrist = hand.Position();
  const Quat turned = hand.Rotation();
  const Vec3 bend =
      BendTowards(right * kRightElbowAside - gun.Up(), share, figure, HumanBone::RightLowerArm, HumanBone::RightHand);

  const SceneObject& chest = *figure.Bone(HumanBone::Chest);
  const Quat trunk = Slerp(Quat(), aim * kChestToGun * Inverse(Facing(chest)), share) * chest.Rotation();
  pose.Turn(figure, HumanBone::Spine, Slerp(Quat(), trunk * Inverse(chest.Rotation()), 0.5f));
  pose.Turn(figure, HumanBone::Chest, trunk * Inverse(chest.Rotation()));
  const Quat ahead = Facing(chest);
  Point(figure, HumanBone::RightShoulder, HumanBone::RightUpperArm, ahead * kCollarbone, share);
  Point(figure, HumanBone::Neck, HumanBone::Head, ahead * kNeck, share);
  pose.Turn(figure, HumanBone::Head, Slerp(Quat(), aim * kFaceToGun * Inverse(eyes->Rotation()), share));

  // The scope comes before his eye, and the butt as far back as his shoulder.
  const Vec3 eye = eyes->Position() + eyes->Right() * kHalfBetweenEyes;
  const Vec3 shoulder = figure.Bone(HumanBone::RightUpperArm)->Position() + ahead * kHollowOfShoulder;
  Vec3 way = eye - aim * Vec3::Up * kScopeBelowEye - eyepiece;
  way += bore * (Dot(shoulder - butt, bore) - Dot(way, bore));
  pose.PutHand(figure, HumanBone::RightHand, wrist + way * share, turned, bend);
  if (SceneObject* const fingers = figure.Bone("right_fingers")) {
    pose.Turn(*fingers, Quat::AngleAxis(kDegreesOfFingers * share, fingers->Forward()));
  }
}

// A bone runs to the next one.
void Bearing::Point(const Animator& figure, HumanBone bone, HumanBone next, Vec3 wanted, float share) {
  const Vec3 way = figure.Bone(next)->Position() - figure.Bone(bone)->Position();
  pose.Turn(figure, bone, Slerp(Quat(), Quat::FromTo(way, wanted), share));
}
