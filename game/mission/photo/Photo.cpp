/*
 * Runs a list of timed photo moments. A matching event enters its action one frame later, the
 * action waits out its delay, and then the moment is announced. If it has a duration, its end is
 * announced too. One action is current at a time, and a later one takes over the timers.
 */
#include "game/mission/photo/Photo.h"

#include "game/core/DebugUtil.h"
#include "game/core/EventsManager.h"
#include "game/core/notifications/PhotoValid.h"
#include "game/npc/actions/ActionBase.h"

void Photo::OnCreate() {
  for (PhotoAction& action : photoActions) PrepareEvents(action.triggerEvents, Object());
}

void Photo::OnStart() { EventsManager::Instance().NotifEvent.Add(this, &Photo::HandleNotifEvent); }

void Photo::OnFrame() {
  if (!curPhotoAction) return;
  PhotoAction& action = *curPhotoAction;
  if (action.state == State::Delay) {
    if (RunsOut(action.timerAction, action.delay)) ChangeState(State::Photo);
  } else if (action.state == State::Photo && action.duration > 0) {
    if (RunsOut(action.timerAction, action.duration)) ChangeState(State::Complete);
  }
}

void Photo::HandleNotifEvent(const MissionEvent& event) {
  for (PhotoAction& action : photoActions) {
    // The reference is kept until the next frame, so photoActions must not be resized while the
    // level runs.
    if (AnyMatches(action.triggerEvents, event)) After(Wait::NextFrame(), [this, &action] { Enter(action); });
  }
}

void Photo::Enter(PhotoAction& action) {
  curPhotoAction = &action;
  if (IsSpent(Object())) return;
  ChangeState(action.delay > 0 ? State::Delay : State::Photo);
}

void Photo::ChangeState(State state) {
  PhotoAction& action = *curPhotoAction;
  // The delay and the duration share this timer, so each state must start it from zero.
  action.timerAction = 0;
  action.state = state;
  if (state == State::Photo) {
    // An action of type OFF announces the end of the moment as soon as its delay is over.
    EngineNotifications::RaisePhotoValid(&Object(), action.photoId, action.type == Type::ON);
    DebugUtil::Log("Photo Enter.=>{0}______{1}______{2}", Object().name, action.photoId, ToText(action.type));
  } else if (state == State::Complete) {
    EngineNotifications::RaisePhotoValid(&Object(), action.photoId, false);
    DebugUtil::Log("Photo Complete.=>{0}______False", Object().name);
  }
}
