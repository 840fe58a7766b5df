/*
 * Passes the start, progress and end of an animation state on to a listener, with absolutlyExit as
 * the gate that admits progress and end only after a reported start.
 */
#include "game/core/AnimListener.h"

#include "engine/animation/Animator.h"

namespace {

constexpr float kAsGoodAsDone = 0.95f;

}  // namespace

void AnimListener::ListenTo(Animator& animator, IAnimListener& listener) {
  for (AnimListener* behaviour : animator.Behaviours<AnimListener>()) behaviour->SetListener(&listener);
}

std::shared_ptr<StateBehaviour> AnimListener::Copy() const { return std::make_shared<AnimListener>(*this); }

void AnimListener::OnStateEnter() {
  if (!listener) return;
  absolutlyExit = false;
  listener->OnAnimStart(stateId);
}

void AnimListener::OnStateUpdate(float normalizedTime) {
  if (!listener || absolutlyExit) return;
  // Progress of 0.97 is reported as 1, since the last frame before the exit seldom falls exactly
  // on the end.
  listener->OnAnimUpdate(stateId, normalizedTime > kAsGoodAsDone ? 1 : normalizedTime);
}

void AnimListener::OnStateExit() {
  if (!listener || absolutlyExit) return;
  // Set before the call, so that an exit caused by the listener itself is not reported again.
  absolutlyExit = true;
  listener->OnAnimEnd(stateId);
}
