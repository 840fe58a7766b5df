#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "engine/base/Curve.h"
#include "engine/tween/Tween.h"

// What stands behind a `Tween`. Any callback may kill, restart or complete the tween, or end its owner.
class TweenState : public Tracked {
 public:
  struct Cue {
    float time = 0;
    std::function<void()> callback;
  };

  TweenState(const Tracked& owner, float seconds);

  void Advance(float seconds);
  void Restart();
  void Complete();
  void Kill() { over = true; }

  bool IsActive() const { return !over && owner; }
  bool BelongsTo(const Tracked& candidate) const { return owner.Get() == &candidate; }

  float duration = 0;  // of one round
  float delay = 0;
  int rounds = 1;
  LoopKind loopKind = LoopKind::Restart;
  TimeBase clock = TimeBase::Game;
  Ease ease = kDefaultEase;
  std::optional<Curve> curve;  // holds over `ease`
  bool paused = false;

  std::function<void()> begin;
  std::function<void(float)> apply;
  std::function<void()> onStart;
  std::function<void(const TweenStep&)> onStep;
  std::function<void()> onComplete;
  std::vector<Cue> cues;  // by time

 private:
  // Shows the moment `time` seconds after the delay. Like the two below it gives up when a callback interferes.
  void Show(double time, bool isEnd);
  bool Start();
  bool CallCues(double time);

  // False when the tween was ended or rewound meanwhile.
  template <class Callback, class... Args>
  bool Call(const Callback& callback, const Args&... args);

  TweenStep StepAt(double time, bool isEnd) const;
  int FiniteRounds() const;

  Ref<const Tracked> owner;
  double age = 0;  // an endless tween may run for hours
  size_t cuesCalled = 0;
  int restarts = 0;
  bool started = false;
  bool over = false;
};
