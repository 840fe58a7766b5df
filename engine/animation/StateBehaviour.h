#pragma once

#include <memory>

#include "engine/base/Describe.h"

// Sits on one state of a controller and is told how that state goes. Each animator has copies of its own.
// The calls come in the frame's posing; they may set parameters and destroy the animator.
class StateBehaviour : public Record {
 public:
  virtual std::shared_ptr<StateBehaviour> Copy() const = 0;

  virtual void OnStateEnter() {}
  // In every frame, the first and last included, also while time stands. 1 is one pass of the clip; it counts on from
  // there whether the clip loops or holds its end.
  virtual void OnStateUpdate([[maybe_unused]] float normalizedTime) {}
  // When the state is left, before the next one is entered and while the old clip still fades out.
  virtual void OnStateExit() {}

  DESCRIBE(StateBehaviour, ())
};
