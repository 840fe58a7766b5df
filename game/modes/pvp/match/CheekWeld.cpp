/*
 * Fits a shooter to his gun in each late frame while he aims, and eases the fit in and out.
 * `OnLateFrame` takes back the former shift, moves `share` towards 0 or 1 and calls `Fit`. There
 * the trunk, neck and head bend towards the gun first, and then both hands carry it the rest of
 * the way to his eye. `share` scales each of these shifts, so that at 0 the clip's own pose
 * remains.
 */
#include "game/modes/pvp/match/CheekWeld.h"

#include <algorithm>
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "game/core/GameUtil.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/NpcPropEntity.h"
#include "game/data/rows/WeaponPartsEntity.h"
#include "game/npc/HumanSkeleton.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcModelController.h"
#include "game/npc/NpcPropController.h"

namespace {

constexpr Vec3 kEyepieceOfScope{0, 0.04f, -0.1f};  // from where it is mounted

// Degrees by which he bends towards the gun.
constexpr float kChestAhead = 8;
constexpr float kShoulderUp = 24;
constexpr float kNeckAhead = 30;
// Of his face, in the axes of the gun.
const Quat kGaze = Quat::Euler(4, 8, -22);

// Metres.
constexpr float kHalfBetweenEyes = 0.034f;
constexpr float kEyeBesideScope = 0.008f;  // or his cheek would have no room
constexpr float kEyeBehindScope = 0.07f;
constexpr float kFarthestBack = 0.035f;  // then the butt is in his shoulder
constexpr float kForeEndOverPalm = 0.012f;

// Beyond what the clips show.
constexpr std::pair<const char*, float> kDegreesOfFingers[] = {{"right_fingers", -40}, {"left_fingers", 12}};

// Where a palm has to lie, noted before the body bends.
struct Hold {
  HumanBone hand;
  Vec3 wrist;
  Quat turned;
};

}  // namespace

void CheekWeld::OnLateFrame() {
  constexpr float kSeconds = 0.2f;
  // This stands before the returns, so that a frame which adds no shift still withdraws the last
  // one.
  pose.TakeBack();
  const auto* const person = Object().Find<NpcController>();
  if (!person || !person->animator || !person->npcModelCtrl || person->IsLimp()) {
    share = 0;
    return;
  }
  // The way from 0 to 1 takes 0.2 seconds: a frame of 0.02 seconds moves `share` by 0.1. It moves
  // on even while he holds no gun.
  share = MoveTowards(share, aims ? 1.0f : 0.0f, Time().Delta() / kSeconds);
  const NpcPropController* const held = person->npcModelCtrl->curPropCtrl.Get();
  if (share <= 0 || !held || !held->propModel) return;
  Fit(*person->animator, *held);
  if (person->humanSkeleton) person->humanSkeleton->Follow(*person->animator);
}

// Gun axes, eyepiece and palms are all copied before the first turn, because bending the chest and
// the shoulder carries the arms along.
void CheekWeld::Fit(const Animator& figure, const NpcPropController& held) {
  const SceneObject* const eyes = figure.Bone("eyes");
  const WeaponPartsEntity* const parts = ConfigManager::Instance().GetWeaponPartsEntity(held.npcPropEntity->name);
  if (!eyes || !parts) return;
  const SceneObject& gun = *held.propModel;
  const Quat aim = gun.Rotation();
  const Vec3 bore = gun.Forward();
  const Vec3 right = gun.Right();
  const Vec3 eyepiece = gun.ToWorld(GameUtil::ToVector3(parts->scopeGamePosition) + kEyepieceOfScope);
  const auto holdOf = [&](HumanBone hand, Vec3 shift) {
    const SceneObject& palm = *figure.Bone(hand);
    return Hold{hand, palm.Position() + shift, palm.Rotation()};
  };
  const Hold holds[] = {holdOf(HumanBone::RightHand, {}),
                        holdOf(HumanBone::LeftHand, gun.Up() * (kForeEndOverPalm * share))};

  pose.Turn(figure, HumanBone::Chest, Quat::AngleAxis(kChestAhead * share, right));
  pose.Turn(figure, HumanBone::RightShoulder, Quat::AngleAxis(kShoulderUp * share, bore));
  pose.Turn(figure, HumanBone::Neck, Quat::AngleAxis(kNeckAhead * share, right));
  // The eyes are read after chest and neck have turned, so the head makes up only what is still
  // missing to the wanted gaze.
  pose.Turn(figure, HumanBone::Head, Slerp(Quat(), aim * kGaze * Inverse(eyes->Rotation()), share));

  const Vec3 eye = eyes->Position() + eyes->Right() * kHalfBetweenEyes;
  // The shift that brings the eyepiece 7 cm before his right eye and 8 mm to its side.
  Vec3 way = eye + right * kEyeBesideScope + bore * kEyeBehindScope - eyepiece;
  // Limits how far the gun comes back along its bore. If `way` has -0.05 there, the minimum is
  // -0.015 and -0.035 is left; at -0.02 the minimum is 0 and nothing changes.
  way -= bore * std::min(Dot(way, bore) + kFarthestBack, 0.0f);
  // Both hands get the same shift and their old rotation, so the gun moves without tilting.
  for (const Hold& hold : holds) pose.PutHand(figure, hold.hand, hold.wrist + way * share, hold.turned);
  for (const auto& [bone, degrees] : kDegreesOfFingers) {
    SceneObject* const fingers = figure.Bone(bone);
    if (fingers) pose.Turn(*fingers, Quat::AngleAxis(degrees * share, fingers->Forward()));
  }
}
