/*
 * Turns seconds into whole frames and steps the engine that the derived class names.
 */
#include "tests/support/Stepping.h"

#include <gtest/gtest.h>

#include "engine/base/Clock.h"

void SetPace(float pace) {
  static const Tracked test;
  Time().Slow(test, pace);
}

Stepping::~Stepping() {
  if (!log.errors.empty()) ADD_FAILURE() << "Errors were logged, and not taken:\n" << Join(log.errors, "\n");
}

void Stepping::Frames(int count) {
  for (int i = 0; i < count; ++i) Stepped().Frame(kFrameSeconds);
}

void Stepping::Advance(double seconds) { Frames(RoundToInt(seconds / kFrameSeconds)); }

bool Stepping::AdvanceUntil(const std::function<bool()>& condition, double mostSeconds) {
  // The condition is asked before the first frame and again after the last, so even 0 seconds give
  // it one chance.
  for (int left = RoundToInt(mostSeconds / kFrameSeconds); !condition(); --left) {
    if (left == 0) return false;
    Frames();
  }
  return true;
}
