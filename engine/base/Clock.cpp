#include "engine/base/Clock.h"

#include <algorithm>

#include "engine/base/Scalar.h"

float Clock::StepBlend() const { return Clamp01(static_cast<float>(unstepped / kStepLength)); }

float Clock::Scale() const { return std::ranges::any_of(holds, &LifeId::IsAlive) ? 0 : scale; }

void Clock::SetScale(float value) {
  constexpr float kFastest = 100;
  scale = Clamp(value, 0, kFastest);
}

void Clock::Hold(const Tracked& reason) {
  Release(reason);
  holds.push_back(reason.Id());
}

void Clock::Release(const Tracked& reason) {
  std::erase_if(holds, [&](LifeId hold) { return hold == reason.Id() || !hold.IsAlive(); });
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
  inStep = unstepped >= kStepLength && Scale() > 0;
  if (inStep) unstepped -= kStepLength;
  return inStep;
}
