/*
 * Turns the length of each real frame into game time and pays that out in fixed physics steps.
 * BeginFrame comes first, then NextStep until it gives false, which also takes Delta back to the
 * frame's own time.
 */
#include "engine/base/Clock.h"

#include <algorithm>

#include "engine/base/Scalar.h"

float Clock::StepBlend() const { return Clamp01(static_cast<float>(unstepped / kStepLength)); }

float Clock::Scale() const {
  float slowest = 1;
  for (const Brake& brake : brakes) {
    if (brake.reason.IsAlive()) slowest = std::min(slowest, brake.pace);
  }
  return slowest;
}

void Clock::Slow(const Tracked& reason, float pace) {
  Release(reason);
  brakes.push_back({reason.Id(), Clamp01(pace)});
}

void Clock::Release(const Tracked& reason) {
  std::erase_if(brakes, [&](const Brake& brake) { return brake.reason == reason.Id() || !brake.reason.IsAlive(); });
}

void Clock::BeginFrame(double realSeconds) {
  ++frameCount;
  realTime += realSeconds;
  realDelta = std::min(static_cast<float>(realSeconds), kLongestFrame);
  gameDelta = realDelta * Scale();
  gameTime += gameDelta;
  unstepped += gameDelta;
}

bool Clock::NextStep() {
  // A hold set during a step ends the loop at the next call; the time still due waits in
  // unstepped.
  inStep = unstepped >= kStepLength && Scale() > 0;
  if (inStep) unstepped -= kStepLength;
  return inStep;
}
