/*
 * Turns events into verdicts. The listeners from `OnStart` wait a frame, then a judge method holds
 * the mission's rules against its lists of dead and arrived actors. A win is raised from there at
 * once, but a fail is only kept in `recordedFail` until `OnFrame` finds the mission in its sniping
 * state. Raising it clears `ableJudge`, so no second fail goes out until `Forgive` resets both.
 * `Init` has to come first, since the rules are read through `missionCtrl`.
 */
#include "game/mission/MissionJudgeController.h"

#include <algorithm>
#include <iterator>

#include "game/core/EventsManager.h"
#include "game/core/notifications/BehaviorAbleDie.h"
#include "game/core/notifications/BehaviorAblePanic.h"
#include "game/core/notifications/KillShow.h"
#include "game/core/notifications/MissionFail.h"
#include "game/core/notifications/MissionOverTime.h"
#include "game/core/notifications/MissionPass.h"
#include "game/core/notifications/PlayerBulletExhaust.h"
#include "game/mission/MissionDirector.h"
#include "game/mission/TargetTests.h"
#include "game/npc/NpcController.h"
#include "game/npc/props/PropBase.h"

namespace {

using namespace TargetTests;

// Null when no element has the type. The pointer leads into the vector, so it is good only until
// elements are added or erased.
template <class Element>
Element* FirstIn(std::vector<Element>& elements, decltype(Element::type) type) {
  const auto first = std::ranges::find(elements, type, &Element::type);
  return first == elements.end() ? nullptr : &*first;
}

}  // namespace

void MissionJudgeController::Init(MissionDirector& controller) { missionCtrl = &controller; }

void MissionJudgeController::OnStart() {
  EventsManager::Instance().NotifEvent.Add(this, &MissionJudgeController::HandleNotifEvent);
  EngineNotifications::BehaviorAbleDie.Add(this, [this] { NextFrame(&MissionJudgeController::JudgeDeath); });
  EngineNotifications::MissionOverTime.Add(this, [this] { NextFrame(&MissionJudgeController::JudgeTimeOut); });
  EngineNotifications::PlayerBulletExhaust.Add(this, [this] { NextFrame(&MissionJudgeController::JudgeLastBullet); });
}

void MissionJudgeController::OnFrame() {
  // In any other state a fail keeps: under the kill camera it would drop the victim ahead of the bullet.
  if (!ableJudge || recordedFail == FailType::None || missionCtrl->CurMissionState() != MissionState::Sniping) return;
  ableJudge = false;
  EngineNotifications::RaiseKill(false);
  EngineNotifications::RaiseMissionFail(recordedFail);
}

// Does nothing until a fail has been raised. All elements of the broken kind go, since a dead
// target would otherwise break the rule again at the next look. They must be erased before
// `recordedFail` is reset, because the lambda compares with it.
void MissionJudgeController::Forgive() {
  if (ableJudge) return;
  std::erase_if(missionCtrl->failElements, [&](const FailElement& element) { return element.type == recordedFail; });
  recordedFail = CurFailType = FailType::None;
  ableJudge = true;
  // The death that lost the mission may also have been the last that it asked for.
  NextFrame(&MissionJudgeController::JudgeDeath);
}

// The last match wins. The first element of the kind counts even if `IsBroken` can't confirm it,
// as with a time-out; a later one counts only if it is broken itself. With two rules on dead
// targets, the second one's reason replaces the first's only if one of its own targets is dead.
std::string MissionJudgeController::FailReason() const {
  std::string reason;
  for (const FailElement& element : missionCtrl->failElements) {
    if (element.type == CurFailType && (&element == FirstOf(CurFailType) || IsBroken(element))) reason = element.reason;
  }
  return reason;
}

bool MissionJudgeController::CheckTarget(const IBehaviorAble* actor) const {
  const PassElement* const kills = FirstOf(PassType::击杀目标);
  return actor && kills && Lists(kills->Targets, actor->CurTransform());
}

// A target of two incomplete elements is listed twice, and a living one stays listed even if he
// has already arrived.
std::vector<Ref<SceneObject>> MissionJudgeController::LastTargets() const {
  std::vector<Ref<SceneObject>> left;
  for (const PassElement& element : missionCtrl->passElements) {
    if (IsComplete(element)) continue;
    std::ranges::copy_if(element.Targets, std::back_inserter(left), [](const Ref<SceneObject>& target) {
      const auto* const actor = target ? target->Find<IBehaviorAble>() : nullptr;
      const auto* const prop = target ? target->Find<PropBase>() : nullptr;
      return (actor && actor->IsAlive()) || (prop && !prop->IsTrigger());
    });
  }
  return left;
}

bool MissionJudgeController::PassElementsCompleted() const {
  const std::vector<PassElement>& elements = missionCtrl->passElements;
  // `all_of` is true of an empty list, so without the first test a mission with no pass elements
  // would be won at once.
  const bool completed = !elements.empty() && std::ranges::all_of(elements, [&](auto& one) { return IsComplete(one); });
  if (!completed) EngineNotifications::RaiseKill(false);
  return completed;
}

PassElement* MissionJudgeController::FirstOf(PassType type) const { return FirstIn(missionCtrl->passElements, type); }

const FailElement* MissionJudgeController::FirstOf(FailType type) const {
  return FirstIn(missionCtrl->failElements, type);
}

// An element without targets is never complete, but destroyed targets don't hold it up: of three,
// one destroyed and two in the list of the dead are enough.
bool MissionJudgeController::IsComplete(const PassElement& element) const {
  switch (element.type) {
    case PassType::击杀目标: return AllOf<IBehaviorAble>(element.Targets, IsIn(missionCtrl->DieBehaviorAbleList));
    case PassType::目标抵达终点:
      return AllOf<IBehaviorAble>(element.Targets, IsIn(missionCtrl->ArrivedBehaviorAbleList));
    case PassType::道具触发: return AllOf<PropBase>(element.Targets, std::mem_fn(&PropBase::IsTrigger));
  }
  return true;
}

// A rule that the mission doesn't have can't be broken.
bool MissionJudgeController::IsBroken(FailType type) const {
  const FailElement* const element = FirstOf(type);
  return element && IsBroken(*element);
}

bool MissionJudgeController::IsBroken(const FailElement& element) const {
  switch (element.type) {
    case FailType::目标非意外死亡:
    case FailType::玩家击杀: return AnyOf<IBehaviorAble>(element.Targets, WasShot);
    case FailType::目标死亡: return AnyOf<IBehaviorAble>(element.Targets, IsDead);
    case FailType::目标抵达终点:
      return AnyOf<IBehaviorAble>(element.Targets, IsIn(missionCtrl->ArrivedBehaviorAbleList));
    case FailType::非目标死亡: return HasBystanderDied();
    // Time and bullets can't be read from targets; `JudgeTimeOut` and `JudgeLastBullet` record
    // those fails themselves.
    default: return false;
  }
}

bool MissionJudgeController::HasBystanderDied() const {
  const auto isBystander = [&](const Ref<IBehaviorAble>& dead) {
    return dead.As<NpcController>() && !CheckTarget(dead.Get());
  };
  // Without a kill element `CheckTarget` is false for everybody, and each dead person would pass
  // for a bystander; hence the first test.
  return CheckPassAddition(PassType::击杀目标) && std::ranges::any_of(missionCtrl->DieBehaviorAbleList, isBystander);
}

// The first fail stands, so a later one can't change the reason before `OnFrame` raises it.
void MissionJudgeController::Record(FailType type) {
  if (recordedFail == FailType::None) recordedFail = type;
}

void MissionJudgeController::NextFrame(void (MissionJudgeController::*judge)()) {
  After(Wait::NextFrame(), [this, judge] { (this->*judge)(); });
}

void MissionJudgeController::HandleNotifEvent(const MissionEvent& event) {
  // Copied, because the delayed calls run when the event itself may be gone.
  const Ref<SceneObject> sender = event.sender;
  switch (event.eventType) {
    case MissionEventType::到达终点: NextFrame(&MissionJudgeController::JudgeArrival); break;
    case MissionEventType::道具触发: NextFrame(&MissionJudgeController::JudgeProp); break;
    case MissionEventType::受恐慌: After(Wait::NextFrame(), [this, sender] { ReportPanicOf(sender); }); break;
    case MissionEventType::添加击杀目标: After(Wait::NextFrame(), [this, sender] { AddKillTarget(sender); }); break;
    default: break;
  }
}

void MissionJudgeController::JudgeDeath() {
  using enum MissionFailType;
  // The order decides which fail is named when several rules are broken: a target that was shot is
  // also dead, so the narrower rule is asked first. A broken rule also goes before a win, even if
  // the same death completes the last pass element.
  for (const FailType type : {目标非意外死亡, 目标死亡, 非目标死亡, 玩家击杀}) {
    if (IsBroken(type)) return Record(type);
  }
  PassIfCompleted();
}

void MissionJudgeController::JudgeArrival() {
  if (IsBroken(FailType::目标抵达终点)) {
    Record(FailType::目标抵达终点);
  } else {
    PassIfCompleted();
  }
}

void MissionJudgeController::JudgeProp() {
  // Without such an element a prop can't decide anything, and the check, which calls
  // `RaiseKill(false)` when it fails, is left out.
  if (CheckPassAddition(PassType::道具触发)) PassIfCompleted();
}

void MissionJudgeController::JudgeTimeOut() {
  if (FirstOf(FailType::关卡超时)) Record(FailType::关卡超时);
}

void MissionJudgeController::JudgeLastBullet() {
  // The last bullet may have done the job, and then it is no fail. The rule is asked first, so
  // that a mission without it doesn't send the `RaiseKill(false)` of an unfinished one.
  if (FirstOf(FailType::子弹耗尽) && !PassElementsCompleted()) Record(FailType::子弹耗尽);
}

void MissionJudgeController::PassIfCompleted() const {
  if (PassElementsCompleted()) EngineNotifications::RaiseMissionPass();
}

void MissionJudgeController::ReportPanicOf(const Ref<SceneObject>& actor) const {
  const PassElement* const kills = FirstOf(PassType::击杀目标);
  if (actor && kills && Lists(kills->Targets, *actor)) EngineNotifications::RaiseBehaviorAblePanic();
}

// A new element is a kill element by its default type. A target that joins an existing one makes
// it incomplete again until he is dead too.
void MissionJudgeController::AddKillTarget(const Ref<SceneObject>& target) {
  PassElement* const kills = FirstOf(PassType::击杀目标);
  (kills ? *kills : missionCtrl->passElements.emplace_back()).Targets.push_back(target);
}
