/*
 * Keys change the state, which the animator gets as a number, and the end of a clip leads back to
 * standing by. The pose moves separately, in `OnStep`, for as long as a transition exists.
 */
#include "trials/workshop/guns/Gun.h"

#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "engine/input/InputState.h"
#include "engine/scene/SceneObject.h"
#include "game/core/AnimListener.h"

void Gun::OnStart() {
  AnimListener::ListenTo(*animGun, *this);
  Object().SetLocalPose(readyTransInfo.pos, Quat::Euler(readyTransInfo.rot));
}

void Gun::OnFrame() {
  if (curState == State::准备 && Input().WasPressed(Key::Q)) {
    ChangeState(State::待机);
    transition.emplace(readyTransInfo, idleTransInfo, Object().LocalPosition());
  }
  // Each test sees the state that the one before it left: with Space and R in one frame, firing
  // wins.
  if (curState == State::待机 && Input().WasPressed(Key::Space)) ChangeState(State::开火);
  if (curState == State::待机 && Input().WasPressed(Key::R)) ChangeState(State::换弹);
}

void Gun::OnStep() {
  if (!transition) return;
  transition->Advance(Time().Delta());
  Object().SetLocalPose(transition->Position(), Quat::Euler(transition->Angles()));
  if (transition->IsOver()) transition.reset();
}

void Gun::ChangeState(State state) {
  curState = state;
  animGun->SetInteger("state", static_cast<int>(state));
}
