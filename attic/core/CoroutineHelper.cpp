/*
 * Hands callbacks to the scheduler in the name of the singleton, which is why they survive their
 * asker. Waits for seconds, frames or the frame's end go through `CallAfter`, while waits on a
 * condition run as the routine `Watch`. Callbacks that needn't wait, and both endings of `Watch`,
 * go through `Callback`, which guards them itself.
 */
#include "attic/core/CoroutineHelper.h"

#include <cmath>

#include "engine/base/Log.h"
#include "engine/base/Scalar.h"
#include "engine/base/Scheduler.h"

namespace {

using Action = CoroutineHelper::Action;
using Condition = CoroutineHelper::conditionCall;

// The scheduler logs a callback that fails.
void CallAfter(Wait wait, Action callback) {
  Schedule().After(CoroutineHelper::Instance(), std::move(wait), std::move(callback));
}

void CallAfterSeconds(float seconds, TimeBase base, Action callback) {
  if (seconds > 0) {
    CallAfter(Wait::Seconds(seconds, base), std::move(callback));
  } else {
    // A NaN ends up here too, as it doesn't compare above 0.
    CoroutineHelper::Callback(callback);
  }
}

// Takes its functions by value: the routine outlives the call that starts it, so references to
// them would dangle.
Routine Watch(Condition completeWhen, Condition cancelWhen, Action onComplete, Action onCancel, Action onWaiting) {
  while (true) {
    co_await Wait::NextFrame();
    // Tested first, so a cancel wins when both conditions hold in the same frame.
    if (cancelWhen && cancelWhen()) {
      CoroutineHelper::Callback(onCancel);
      co_return;
    }
    if (!completeWhen || completeWhen()) {
      CoroutineHelper::Callback(onComplete);
      co_return;
    }
    if (onWaiting) onWaiting();
  }
}

}  // namespace

void CoroutineHelper::StartYieldWaitSecondsCallback(float seconds, Action callback) {
  CallAfterSeconds(seconds, TimeBase::Game, std::move(callback));
}

void CoroutineHelper::StartYieldWaitRealTimeSecondsCallback(float seconds, Action callback) {
  CallAfterSeconds(seconds, TimeBase::Real, std::move(callback));
}

void CoroutineHelper::StartYieldWaitFramesCallback(float count, Action callback) {
  if (count > 0) {
    // Rounded up: 1.2 waits 2 frames.
    CallAfter(Wait::Frames(ToInt(std::ceil(count))), std::move(callback));
  } else {
    Callback(callback);
  }
}

void CoroutineHelper::StartYieldWaitFrameEndCallback(Action callback) {
  CallAfter(Wait::EndOfFrame(), std::move(callback));
}

void CoroutineHelper::StartYieldWaitConditionCallback(conditionCall completeWhen, conditionCall cancelWhen,
                                                      Action onComplete, Action onCancel, Action onWaiting) {
  Schedule().Start(Instance(), Watch(std::move(completeWhen), std::move(cancelWhen), std::move(onComplete),
                                     std::move(onCancel), std::move(onWaiting)));
}

void CoroutineHelper::Callback(const Action& callback) {
  if (callback) Guarded("A delayed callback", callback);
}
