/*
 * Turns a requested delay into the earliest frame and clock time at which it is over, which IsOver
 * tests together with any condition.
 */
#include "engine/base/Wait.h"

#include <algorithm>

Wait Wait::Frames(int count) {
  Wait wait;
  wait.frame = Time().FrameCount() + std::max(count, 1);
  return wait;
}

Wait Wait::EndOfFrame() {
  Wait wait;
  wait.endOfFrame = true;
  return wait;
}

Wait Wait::Seconds(float seconds, TimeBase base) {
  // Sixty sixtieths of a second must make one, however they were rounded.
  constexpr double kRounding = 1 - 1e-6;
  Wait wait = NextFrame();
  wait.time = Time().Now(base) + (seconds > 0 ? seconds * kRounding : 0);
  wait.base = base;
  return wait;
}

bool Wait::IsOver() const {
  // The condition comes last, so it is not called before frame and time are reached.
  return Time().FrameCount() >= frame && Time().Now(base) >= time && (!condition || condition());
}
