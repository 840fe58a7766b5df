/*
 * Leads an errand through the animator's states and calls back when the views may change. Begin()
 * notes the errand and starts a clip; OnAnimEnd() returns to Idle, where OnFrame() waits. After
 * that wait the monitor's errand is finished, while the drone's goes on to Operate and finishes
 * with that clip. Putting away finishes as soon as its clip has run through.
 */
#include "game/player/pad/FPlayer.h"

#include <utility>

#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Template.h"
#include "game/core/AnimListener.h"
#include "game/core/GameObjectUtil.h"
#include "game/player/PlayerController.h"

void FPlayer::OnCreate() {
  AnimListener::ListenTo(*animator, *this);
  if (PlayerController* const player = Object().FindAbove<PlayerController>()) {
    player->occupationChanged.Add(this, &FPlayer::OccupationChangedCallback);
  }
}

void FPlayer::OccupationChangedCallback(PlayerOccupation occupation) {
  m_Cam->SetEnabled(occupation == PlayerOccupation::Pad);
}

void FPlayer::CreatePad(Pad::PicType kind) {
  if (pad) return;
  pad = CloneTemplate("Prefabs/Player/Pad", padContainer.Get())->Find<Pad>();
  GameObjectUtil::SetLayer(pad->Object(), padContainer->layer);
  pad->Init(*padContainer->Find<Renderer>(), kind);
}

void FPlayer::DragPadMenu() {
  if (pad) pad->DragPadMenuCallback();
}

void FPlayer::Begin(Errand newErrand, Callback callback) {
  errand = newErrand;
  errandCallback = std::move(callback);
  ChangeState(errand == Errand::PutAway ? State::PutAway : State::TakeOut);
}

void FPlayer::Finish(Errand done) {
  if (errand != done) return;
  errand = Errand::None;
  // Errand and callback are cleared before the call, so the callback may begin another errand
  // without having it wiped out afterwards.
  if (const Callback callback = std::exchange(errandCallback, {})) callback();
}

void FPlayer::ChangeState(State state) {
  m_State = state;
  animator->SetInteger("state", static_cast<int>(state));
}

void FPlayer::OnFrame() {
  if (m_State != State::Idle) return;
  timerIdle += Time().Delta();
  if (timerIdle < idleDuration) return;
  timerIdle = 0;
  if (errand == Errand::StartUav) ChangeState(State::Operate);
  // Does nothing for a drone, whose errand is another one and has to last until Operate ends.
  Finish(Errand::OpenMonitor);
}

void FPlayer::OnAnimUpdate(int stateId, float progress) {
  if (static_cast<State>(stateId) == State::PutAway && progress >= 1) Finish(Errand::PutAway);
}

void FPlayer::OnAnimEnd(int stateId) {
  const auto ended = static_cast<State>(stateId);
  // A clip also ends when another state has cut it short.
  if (ended != m_State) return;
  ChangeState(State::Idle);
  if (ended == State::Operate) Finish(Errand::StartUav);
}
