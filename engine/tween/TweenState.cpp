/*
 * Moves one tween through time. `Advance` adds up the age, takes off the delay and hands the
 * moment to `Show`, which applies the eased value, then calls the due cues, then `onStep`, and at
 * the end `onComplete`. Callbacks go through `Call`, which tells whether the tween was ended or
 * rewound meanwhile.
 */
#include "engine/tween/TweenState.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Log.h"

namespace {

// Thirty steps of a sixtieth must make half a second, whichever way they round.
constexpr double kTimeSlack = 1e-5;

}  // namespace

TweenState::TweenState(const Tracked& owner, float seconds) : duration(seconds > 0 ? seconds : 0), owner(&owner) {}

template <class Callback, class... Args>
bool TweenState::Call(const Callback& callback, const Args&... args) {
  const int restartsBefore = restarts;
  if (callback) Guarded("a tween", [&] { callback(args...); });
  return IsActive() && restarts == restartsBefore;
}

void TweenState::Advance(float seconds) {
  if (!IsActive() || paused || !(seconds > 0)) return;
  age += seconds;
  const double time = age - delay;
  if (time + kTimeSlack < 0) return;

  // Without a length even an endless tween ends, as `StepAt` would divide by zero.
  const bool canEnd = rounds != Tween::kEndless || duration == 0;
  if (canEnd && time + kTimeSlack >= double{duration} * FiniteRounds()) {
    Complete();
  } else {
    Show(std::max(time, 0.0), false);
  }
}

void TweenState::Restart() {
  age = 0;
  cuesCalled = 0;
  paused = false;
  over = false;
  // `started` stays set, so a replay keeps the start value that `begin` read the first time.
  ++restarts;
}

void TweenState::Complete() {
  if (IsActive()) Show(double{duration} * FiniteRounds(), true);
}

void TweenState::Show(double time, bool isEnd) {
  if (!started && !Start()) return;
  const TweenStep step = StepAt(time, isEnd);
  if (!Call(apply, step.eased) || !CallCues(time) || !Call(onStep, step) || !isEnd) return;

  // Set before `onComplete`, so that a `Restart` in there can clear it.
  over = true;
  const auto callback = onComplete;  // it may put another in its place
  Call(callback);
}

bool TweenState::Start() {
  started = true;
  Call(onStart);
  return IsActive() && Call(begin);
}

bool TweenState::CallCues(double time) {
  while (!cues.empty()) {
    // The count runs on across rounds: with 3 cues and 7 called, cue 1 of round 2 is next.
    const size_t round = cuesCalled / cues.size();
    const bool isLastRoundDone = round >= static_cast<size_t>(FiniteRounds());
    if (isLastRoundDone && (rounds != Tween::kEndless || duration == 0)) break;

    const Cue& cue = cues[cuesCalled % cues.size()];
    if (static_cast<double>(round) * duration + cue.time > time + kTimeSlack) break;
    // Counted before the call, so a callback that completes the tween doesn't meet its own cue
    // again.
    ++cuesCalled;
    const auto callback = cue.callback;  // it may append more
    if (!Call(callback)) return false;
  }
  return true;
}

TweenStep TweenState::StepAt(double time, bool isEnd) const {
  // The end is the last round at a share of 1; dividing would give the round after it at 0. Two
  // yoyo rounds end in round 1 with the share turned to 0, back at the start.
  const auto round = isEnd ? FiniteRounds() - 1 : static_cast<long long>(time / duration);
  float share = isEnd ? 1 : static_cast<float>(time / duration - static_cast<double>(round));
  if (loopKind == LoopKind::Yoyo && round % 2 == 1) share = 1 - share;

  const float eased = curve ? curve->Evaluate(share * curve->Keys().back().time) : Eased(ease, share);
  return {.elapsed = share * duration, .duration = duration, .share = share, .eased = eased};
}

int TweenState::FiniteRounds() const { return std::max(rounds, 1); }
