/*
 * Walks a victim through the values of `Step` in their order. Init() fits the skeleton to the
 * body, while Open() and Burst() start the phases. Each phase hands the function from EndOf() as a
 * callback to the model or the skeleton, and that enters the next step. OnFrame() calls the same
 * function when a phase takes too long. The step Open has no callback and lasts until Burst().
 */
#include "game/player/cameras/XRayEnding.h"

#include <algorithm>
#include <array>

#include "engine/animation/Animator.h"
#include "engine/render/Mesh.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "game/npc/HumanSkeleton.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcModelController.h"

namespace {

constexpr float kLongestStep = 5;  // real seconds

// One fitting knee is enough. A missing bone counts as not fitting.
template <class Test>
bool HasKnee(const Animator& figure, HumanBone part, Test isThere) {
  const SceneObject* const other = figure.Bone(part);
  return other &&
         std::ranges::any_of(std::array{HumanBone::LeftLowerLeg, HumanBone::RightLowerLeg}, [&](HumanBone bone) {
           const SceneObject* const knee = figure.Bone(bone);
           return knee && isThere(knee->Position() - other->Position());
         });
}

// As he does who crouches. One would look into his thighs, which lie before what is struck.
bool HasKneesAtChest(const Animator& figure) {
  constexpr float kNear = 0.45f;  // metres
  return HasKnee(figure, HumanBone::Chest, [](Vec3 fromChest) { return Length(fromChest) < kNear; });
}

bool HasKneesUp(const Animator& figure) {
  constexpr float kOverHips = 0.2f;  // metres
  return HasKnee(figure, HumanBone::Hips, [](Vec3 fromHips) { return fromHips.y > kOverHips; });
}

}  // namespace

void XRayEnding::Init(NpcController& npc, HitArea area, const KillPace& pace) {
  victim = &npc;
  npc.humanSkeleton->Init(area, pace);
  const SkinnedMeshRenderer* const body = npc.npcModelCtrl ? npc.npcModelCtrl->GetEnableSMR() : nullptr;
  if (body && body->mesh) npc.humanSkeleton->FitInto(*body->mesh);
  if (npc.animator && HasKneesAtChest(*npc.animator)) npc.humanSkeleton->LeaveOutFlesh();
  if (npc.animator && HasKneesUp(*npc.animator)) npc.humanSkeleton->LeaveOutLegs();
}

void XRayEnding::OnFrame() {
  const bool isAwaited = step == Step::Opening || step == Step::Bursting || step == Step::Closing;
  // The wait is counted in real seconds, as slow motion would stretch it, but it stands still
  // while the game is paused at scale 0.
  if (!isAwaited || Time().Scale() == 0) return;
  secondsInStep += Time().RealDelta();
  if (secondsInStep >= kLongestStep) EndOf(step)();
}

void XRayEnding::OnLateFrame() {
  if (step == Step::Waiting || step == Step::Over || !victim || !victim->humanSkeleton || !victim->animator) return;
  victim->humanSkeleton->Follow(*victim->animator);
}

void XRayEnding::Open() {
  if (step == Step::Waiting) Enter(Step::Opening);
}

void XRayEnding::Burst(Vec3 shot, Vec3 sight) {
  if (victim && victim->humanSkeleton) victim->humanSkeleton->Pierce(shot, sight);
  Enter(Step::Bursting);
}

void XRayEnding::Close() {
  if (step == Step::Bursting) Enter(Step::Closing);
}

void XRayEnding::Enter(Step next) {
  step = next;
  secondsInStep = 0;
  if (!victim || !victim->npcModelCtrl || !victim->humanSkeleton) {
    // With nobody to animate no end would be reported, so from Bursting on the ending is over at
    // once. Opening stays and runs into the time limit.
    if (step >= Step::Bursting) step = Step::Over;
    return;
  }
  if (step == Step::Opening) victim->npcModelCtrl->ThresholdON(EndOf(step));
  if (step == Step::Bursting) victim->humanSkeleton->PlayHitAreaAnim(EndOf(step));
  if (step == Step::Closing) victim->npcModelCtrl->ThresholdOFF(EndOf(step));
}

std::function<void()> XRayEnding::EndOf(Step ended) {
  return [self = Ref(this), ended] {
    // A callback that comes late, after the time limit or Close() has moved on, finds another step
    // and does nothing. The next step is the next number, as Closing (4) leads to Over (5), so the
    // order of the enum matters.
    if (self && self->step == ended) self->Enter(static_cast<Step>(static_cast<int>(ended) + 1));
  };
}
