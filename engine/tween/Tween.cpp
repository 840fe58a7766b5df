/*
 * Forwards calls on a handle to the TweenState behind it. The methods are const because they
 * change that state and not the handle, and the setters return a copy of the handle, so chained
 * calls reach the same tween. Each checks for an empty handle first and then does nothing.
 */
#include "engine/tween/Tween.h"

#include <algorithm>
#include <utility>

#include "engine/tween/TweenState.h"

Tween::Tween(TweenState& state) : state(&state) {}

Tween Tween::SetEase(Ease ease) const {
  if (state) {
    state->ease = ease;
    // Drops a curve set earlier, so that it doesn't linger beside the newly chosen ease.
    state->curve.reset();
  }
  return *this;
}

Tween Tween::SetEase(const Curve& curve) const {
  // A curve that nobody authored would hold the value at its start for ever.
  if (state && !curve.Keys().empty()) state->curve = curve;
  return *this;
}

Tween Tween::SetDelay(float seconds) const {
  if (state) state->delay = std::max(0.0f, seconds);
  return *this;
}

Tween Tween::SetClock(TimeBase clock) const {
  if (state) state->clock = clock;
  return *this;
}

Tween Tween::SetLoops(int rounds, LoopKind kind) const {
  if (state) {
    // Any negative count becomes kEndless, so -5 is stored as -1; zero is stored as it is.
    state->rounds = rounds < 0 ? kEndless : rounds;
    state->loopKind = kind;
  }
  return *this;
}

Tween Tween::OnStart(std::function<void()> callback) const {
  if (state) state->onStart = std::move(callback);
  return *this;
}

Tween Tween::OnStep(std::function<void(const TweenStep&)> callback) const {
  if (state) state->onStep = std::move(callback);
  return *this;
}

Tween Tween::OnComplete(std::function<void()> callback) const {
  if (state) state->onComplete = std::move(callback);
  return *this;
}

Tween Tween::AppendInterval(float seconds) const {
  if (state) state->duration += std::max(0.0f, seconds);
  return *this;
}

Tween Tween::AppendCallback(std::function<void()> callback) const {
  // The cue's time is the duration so far: an interval of 2, a callback and an interval of 1 give
  // a cue at 2 in a tween of 3 seconds.
  if (state) state->cues.push_back({state->duration, std::move(callback)});
  return *this;
}

void Tween::Pause() const {
  // This is a flag and not a count, so one Resume undoes several pauses.
  if (state) state->paused = true;
}

void Tween::Resume() const {
  if (state) state->paused = false;
}

void Tween::Restart() const {
  if (state) state->Restart();
}

void Tween::Complete() const {
  if (state) state->Complete();
}

void Tween::Kill() const {
  if (state) state->Kill();
}

bool Tween::IsActive() const { return state && state->IsActive(); }

bool Tween::IsPlaying() const { return IsActive() && !state->paused; }
