#pragma once

#include <functional>

#include "engine/scene/TSingleton.h"

// Runs a callback later, even when its asker and its scene are gone by then: so a callback holds `Ref`s and tests them.
// One that concerns only its asker is better served by `Schedule().After(this, ...)`, which ends with the asker.
// A callback that fails is logged, and the game goes on.
class CoroutineHelper : public TSingleton<CoroutineHelper> {
 public:
  using Action = std::function<void()>;
  using conditionCall = std::function<bool()>;

  // Without a time or count above 0, the callback runs before these return. A part of a frame counts as a whole one.
  static void StartYieldWaitSecondsCallback(float seconds, Action callback);
  static void StartYieldWaitRealTimeSecondsCallback(float seconds, Action callback);
  static void StartYieldWaitFramesCallback(float count, Action callback);
  // After this frame's picture.
  static void StartYieldWaitFrameEndCallback(Action callback);
  // From the next frame on, each frame: `onCancel` and the end if `cancelWhen` holds; else `onComplete` and the end if
  // `completeWhen` holds or is empty; else `onWaiting`.
  static void StartYieldWaitConditionCallback(conditionCall completeWhen, conditionCall cancelWhen, Action onComplete,
                                              Action onCancel = {}, Action onWaiting = {});

  // Runs the callback now, if there is one, and logs its failure.
  static void Callback(const Action& callback);
};
