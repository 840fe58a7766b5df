#include "game/npc/RestingLimbs.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/animation/Animator.h"
#include "engine/physics/Ragdoll.h"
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

}  // namespace

void RestingLimbs::Raise(const NpcController& person, SceneObject& joint, Vec3 end, float clearance, Ground& ground) {
  constexpr float kDeepest = 0.25f;  // what is higher stands beside him
  constexpr float kSamePlace = 0.002f;
  constexpr float kSteepest = 0.96f;
  if (Distance(end, ground.below) > kSamePlace) {
    ground = {end, DrawnGroundBelow(end + Vec3::Up * kDeepest, 2 * kDeepest).value_or(-kInfinity)};
  }
  const float surface = std::max(ground.height, person.HeightOfBlood(end));
  const float sunk = surface + clearance - end.y;
  if (sunk <= 0 || sunk > kDeepest) return;
  const Vec3 way = end - joint.Position();
  const float length = Length(way);
  const float rise = std::min((way.y + sunk) / length, kSteepest);
  const Vec3 raised = Normalize(Flat(way)) * std::sqrt(1 - rise * rise) + Vec3::Up * rise;
  joint.SetRotation(Quat::FromTo(Normalize(way), raised) * joint.Rotation());
}

void RestingLimbs::OnLateFrame() {
  auto* const person = Object().Find<NpcController>();
  if (!person || Object().Find<Adrift>()) return;
  // His weight would pull them down again.
  const Ragdoll& body = person->npcModelCtrl->Limbs();
  if (body.IsLimp() && !body.IsAtRest()) return;
  // His last clip would bend them back in every frame. If he then met something and went limp, he would fling them up.
  const Animator& figure = *person->animator;
  const bool isLaidByClip = person->npcModelCtrl->state == RagdollState::Animated && !person->CurVehicle() &&
                            !figure.Object().Find<Slump>() && AnimId(person->curAnimId).family == StateID::Die &&
                            figure.NormalizedTime() >= 1;
  if (body.IsLimp() || isLaidByClip) LaidBody::HoldStill(*person);
  for (std::size_t i = 0; i < std::size(kLimbs); ++i) {
    const auto& [joints, thickness, tip, thicknessOfTip] = kLimbs[i];
    SceneObject& upper = *person->animator->Bone(joints[0]);
    SceneObject& lower = *person->animator->Bone(joints[1]);
    SceneObject& end = *person->animator->Bone(joints[2]);
    Raise(*person, upper, lower.Position(), thickness[0], grounds[i][0]);
    Raise(*person, lower, end.Position(), thickness[1], grounds[i][1]);
    Raise(*person, end, end.Position() - end.Right() * tip, thicknessOfTip, grounds[i][2]);
  }
}
