#pragma once

#include <functional>

#include "engine/base/Clock.h"
#include "engine/base/Enum.h"
#include "engine/base/Ref.h"
#include "engine/tween/Ease.h"

class Curve;
class TweenState;

// Restart jumps back to the start for each round; Yoyo goes there in one round and back in the next.
NAMED_ENUM(LoopKind, Restart, Yoyo);

// Where a tween stands within its present round.
struct TweenStep {
  float elapsed = 0;   // seconds
  float duration = 0;  // seconds
  float share = 0;     // elapsed / duration; 1 when there is no duration
  float eased = 0;     // the share of the way
};

// A handle to something that `Tweens()` runs (Tweener.h). It is trivially copied and may be dropped or kept for ever:
// on an empty handle, or once the tween is over, every call does nothing.
class Tween {
 public:
  static constexpr int kEndless = -1;

  Tween() = default;
  explicit Tween(TweenState& state);

  // Settings, to be chained onto the call that made the tween.
  Tween SetEase(Ease ease) const;
  Tween SetEase(const Curve& curve) const;  // copied; its keys are stretched over the duration
  Tween SetDelay(float seconds) const;
  Tween SetClock(TimeBase clock) const;
  Tween SetLoops(int rounds, LoopKind kind = LoopKind::Restart) const;

  // Each replaces the one set before. In a step they come in this order, the value being written after the start.
  Tween OnStart(std::function<void()> callback) const;  // when the delay is over, before the start value is read
  Tween OnStep(std::function<void(const TweenStep&)> callback) const;
  Tween OnComplete(std::function<void()> callback) const;  // `IsActive` is false by then

  // For sequences: make the tween longer; call something when the time appended so far has passed.
  Tween AppendInterval(float seconds) const;
  Tween AppendCallback(std::function<void()> callback) const;

  void Pause() const;
  void Resume() const;
  void Restart() const;   // from the same start value, delay included; works from its own OnComplete too
  void Complete() const;  // jumps to the end at once, with callbacks; an endless one ends with its first round
  void Kill() const;      // stops where it stands, without callbacks

  bool IsActive() const;   // waiting, running or paused
  bool IsPlaying() const;  // active and not paused

 private:
  Ref<TweenState> state;
};
