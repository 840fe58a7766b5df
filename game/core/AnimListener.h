#pragma once

#include "engine/animation/StateBehaviour.h"
#include "engine/base/Ref.h"
#include "game/core/IAnimListener.h"

class Animator;

// Reports start, progress and end of the animation state that it sits on. A pass whose start had no listener is not
// reported at all.
class AnimListener : public StateBehaviour {
 public:
  // Makes all listening states of the animator report to this listener.
  static void ListenTo(Animator& animator, IAnimListener& listener);

  int stateId = 0;

  void SetListener(Ref<IAnimListener> newListener) { listener = newListener; }

  std::shared_ptr<StateBehaviour> Copy() const override;
  void OnStateEnter() override;
  void OnStateUpdate(float normalizedTime) override;
  void OnStateExit() override;

 private:
  bool absolutlyExit = true;  // no start is waiting for its end
  Ref<IAnimListener> listener;

  DESCRIBE(AnimListener, (StateBehaviour), stateId)
};
