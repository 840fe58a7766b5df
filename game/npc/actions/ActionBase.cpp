/*
 * Carries an entry from a mission event to the events that it throws on completion. A matching
 * event leads to `Enter` a frame later, which makes the entry current and stops the object's other
 * actions; `OnFrame` then runs whichever stage the entry has reached. A stage without time is
 * passed over at once, so `BeginWork` can run within `Enter` itself.
 */
#include "game/npc/actions/ActionBase.h"

#include "engine/base/Clock.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/DebugUtil.h"
#include "game/core/EventsManager.h"
#include "game/npc/NpcController.h"
#include "game/npc/sceneprops/ScenePropController.h"

bool IsSpent(const SceneObject& bearer) {
  const NpcController* const person = bearer.Find<NpcController>();
  const ScenePropController* const prop = bearer.Find<ScenePropController>();
  return (person && !person->IsAlive()) || (prop && prop->isActive);
}

// Time beyond `seconds` is dropped, not carried over: at 0.4 s a frame, a timer of 1 s runs out
// after 1.2 s and starts again from 0.
bool RunsOut(float& timer, float seconds) {
  timer += Time().Delta();
  if (timer < seconds) return false;
  timer = 0;
  return true;
}

void ActionBase::OnCreate() {
  behaviorAble = Object().Find<IBehaviorAble>();
  npcCtrl = behaviorAble.As<NpcController>();
  // With `AllOf` these point into the kind's own list, so that list mustn't grow or shrink from
  // here on.
  entries = Entries();
  for (ActionEntry* const entry : entries) Init(*entry);
}

void ActionBase::OnStart() {
  if (behaviorAble) EventsManager::Instance().NotifEvent.Add(this, &ActionBase::HandleNotifEvent);
}

void ActionBase::OnFrame() {
  // While game time stands still, no stage runs, so a pause neither uses up delays nor starts
  // work.
  if (!active || !behaviorAble || Time().Delta() <= 0) return;
  switch (current->stage) {
    case Stage::Delay: LogicDelay(); break;
    case Stage::Origin: LogicOrigin(); break;
    case Stage::Work: LogicWork(); break;
    case Stage::None:
    case Stage::Complete: break;
  }
}

void ActionBase::Init(ActionEntry& entry) {
  PrepareEvents(entry.triggerEvents, Object());
  PrepareEvents(entry.completeEvents, Object());
}

void ActionBase::HandleNotifEvent(const MissionEvent& event) {
  for (ActionEntry* const entry : entries) {
    if (AnyMatches(entry->triggerEvents, event)) After(Wait::NextFrame(), [this, entry] { Enter(*entry); });
  }
}

bool ActionBase::IsTooLate(const ActionEntry& entry) const {
  const MissionState state = MissionCtrl::CurrentState();
  return IsAttack(entry) && (state == MissionState::Pass || state == MissionState::Fail);
}

bool ActionBase::Prepare() { return behaviorAble->IsAlive(); }

void ActionBase::Enter(ActionEntry& entry) {
  if (!behaviorAble || IsUnderWay() || IsTooLate(entry)) return;
  current = &entry;
  entry.stage = Stage::None;
  if (!Prepare()) return;

  behaviorAble->SetCurAction(this);
  // This action is among those found, so `active` must be set after the loop.
  for (ActionBase* const action : Object().FindAll<ActionBase>()) action->Exit();
  active = true;
  DebugUtil::Log("{0} Enter.=>{1}", kind, behaviorAble->Name());
  if (entry.delay > 0) {
    entry.stage = Stage::Delay;
  } else {
    LeaveDelay();
  }
}

void ActionBase::LogicDelay() {
  // Counted down in the entry itself: interrupted 2 s into a delay of 3, it waits about 1 s more
  // when entered again.
  current->delay -= Time().Delta();
  if (current->delay <= 0) LeaveDelay();
}

void ActionBase::LeaveDelay() {
  if (current->originWaitTime > 0) {
    current->stage = Stage::Origin;
    behaviorAble->ChangeAnim(current->originAnimId);
  } else {
    LeaveOrigin();
  }
}

void ActionBase::LogicOrigin() {
  if (RunsOut(current->originTimer, current->originWaitTime)) LeaveOrigin();
  LookAtTargetLooked();
}

void ActionBase::LeaveOrigin() {
  // Set before `BeginWork`, so that a kind which completes right there isn't put back to Work.
  current->stage = Stage::Work;
  BeginWork();
}

void ActionBase::Complete(ActionEntry& entry) {
  // The action stays active and the entry current, but `OnFrame` does nothing in this stage.
  entry.stage = Stage::Complete;
  DebugUtil::Log("{0} Complete.=>{1}", kind, behaviorAble->Name());
  ThrowEvents(entry.completeEvents);
}

void ActionBase::LookAtTargetLooked() {
  if (current->targetLooked) behaviorAble->LookAtTarget(Turning::Smooth, current->targetLooked->Position());
}

void ActionBase::PlayIdleAnim() { behaviorAble->ChangeAnim(behaviorAble->DefaultAnim(StateID::Idle)); }

bool ActionBase::Refuse(std::string_view reason) const {
  DebugUtil::LogError("{0}=>{1}", reason, behaviorAble->Name());
  return false;
}
