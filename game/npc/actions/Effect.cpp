/*
 * Runs the markers over an object as a small state machine. A matching mission event leads to
 * `Enter` one frame later, `OnFrame` then counts down the delay, and `LogicEffect` shows one entry
 * after another until the action's time is up. `curEffectAction` points into `effectActions`, as
 * do the callbacks that wait for the next frame, so that list must not be resized while the
 * component runs.
 */
#include "game/npc/actions/Effect.h"

#include <algorithm>
#include <utility>

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/DebugUtil.h"
#include "game/core/EventsManager.h"
#include "game/core/notifications/MissionStateChanged.h"
#include "game/effects/EffectManager.h"
#include "game/effects/KeepSmall.h"
#include "game/npc/actions/ActionBase.h"

namespace {

// In order, it is the next that may still be shown, and the present one last of all; -1 for none.
int GetNextEffectIndex(const Effect::EffectElement& element, int present) {
  const int count = static_cast<int>(element.effectParams.size());
  if (element.mode == EffectOrder::随机播放) return Random().Range(0, count);
  // With three entries and the second on show (`present` 1), it tries 2, 0 and then 1, so a single
  // usable entry follows itself.
  for (int step = 1; step <= count; ++step) {
    const int index = (present + step) % count;
    if (element.effectParams[index].Able) return index;
  }
  return -1;
}

// No marker stands in the picture of the deed that ends a mission.
bool IsFilmed(MissionState state) {
  return state == MissionState::KillCam || state == MissionState::DeathCam || state == MissionState::Pass;
}

}  // namespace

void Effect::OnCreate() {
  for (EffectAction& action : effectActions) PrepareEvents(action.triggerEvents, Object());
}

void Effect::OnStart() {
  EventsManager::Instance().NotifEvent.Add(this, &Effect::HandleNotifEvent);
  EngineNotifications::MissionStateChanged.Add(this, &Effect::MissionStateChangedCallback);
}

void Effect::OnFrame() {
  if (!curEffectAction) return;
  EffectAction& action = *curEffectAction;
  if (action.state == State::Delay) {
    // Counts down the entry's own field, so a delay that was cut short goes on with what is left
    // of it.
    action.delay -= Time().Delta();
    if (action.delay <= 0) action.state = State::Effect;
  } else if (action.state == State::Effect) {
    LogicEffect(action);
  }
  if (effectCtrl && action.effectElement.warns) KeepSmall(effectCtrl->Object(), action.effectElement.scale);
}

void Effect::HandleNotifEvent(const MissionEvent& event) {
  const bool ends = event.eventType == MissionEventType::关闭特效 || event.eventType == MissionEventType::目标死亡;
  // Ending comes before starting, so an event that does both ends the old run now and begins the
  // new one in the next frame.
  if (ends && event.sender == &Object()) Complete();
  for (EffectAction& action : effectActions) {
    if (AnyMatches(action.triggerEvents, event)) After(Wait::NextFrame(), [this, &action] { Enter(action); });
  }
}

void Effect::MissionStateChangedCallback(MissionState, MissionState curState) {
  if (IsFilmed(curState)) Complete();
}

void Effect::Enter(EffectAction& action) {
  // An empty list must not get through, because `LogicEffect` indexes it without a check.
  if (IsSpent(Object()) || action.effectElement.effectParams.empty() || IsFilmed(MissionCtrl::CurrentState())) return;
  curEffectAction = &action;
  action.state = action.delay > 0 ? State::Delay : State::Effect;
  DebugUtil::Log("Effect Enter.=>{0}", Object().name);
}

void Effect::LogicEffect(EffectAction& action) {
  EffectElement& element = action.effectElement;
  // Entries of 2 and 3 seconds with a `time` of 8 show the first, the second, the first again, and
  // the second for its last second only. The timers are reset just here; an end from elsewhere
  // leaves them, and so a later run can resume.
  action.timerAction += Time().Delta();
  if (action.timerAction >= element.time || action.effectIndex < 0) {
    action.timerAction = action.timerEffect = 0;
    action.effectIndex = 0;
    Complete();
  } else if (action.timerEffect > 0) {
    action.timerEffect -= Time().Delta();
  } else {
    EffectParam& entry = element.effectParams[action.effectIndex];
    if (entry.once) entry.Able = false;
    Show(element, entry);
    action.timerEffect = entry.duration;
    action.effectIndex = GetNextEffectIndex(element, action.effectIndex);
  }
}

void Effect::Show(const EffectElement& element, const EffectParam& entry) {
  // The old marker has to go first, since `effectCtrl` is about to be overwritten and nothing else
  // could hide it.
  HideMarker();
  EffectManager& effects = EffectManager::Instance();
  const float scale = element.scale == 0 ? 1 : element.scale;
  if (element.type == Type::表情特效) {
    effectCtrl = effects.PlayEmojiEffect(entry.id, &Object(), element.pos, Vec3::Zero, scale, element.perspective,
                                         element.warns);
    DebugUtil::Log("Emoji Effect: EmojiID:{0} Target:{1}", entry.id, Object().name);
  } else {
    effectCtrl = effects.PlayLockEffect(&Object(), element.pos, Vec3::Zero, scale);
    DebugUtil::Log("Lock Effect: Target:{0}", Object().name);
  }
}

void Effect::HideMarker() {
  // The reference is emptied along with hiding, as the pool may give the marker to somebody else.
  if (const Ref<EffectController> marker = std::exchange(effectCtrl, nullptr)) marker->Hide();
}

void Effect::Complete() {
  // The exchange makes a second call harmless. `curEffectAction` stays set, but `OnFrame` does
  // nothing more for a completed action.
  if (!curEffectAction || std::exchange(curEffectAction->state, State::Complete) == State::Complete) return;
  HideMarker();
  DebugUtil::Log("Effect Complete.=>{0}", Object().name);
}
