#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Service.h"

// Game time follows the time scale; real time does not.
enum class TimeBase { Game, Real };

// Both clocks, in seconds since the start. They stand still during a frame.
class Clock : public Service<Clock> {
 public:
  static constexpr float kStepLength = 0.02f;
  // After a hitch the game goes on from where it was. Only RealTime counts the whole gap.
  static constexpr float kLongestFrame = 0.1f;

  double GameTime() const { return gameTime; }
  double RealTime() const { return realTime; }
  double Now(TimeBase base) const { return base == TimeBase::Game ? gameTime : realTime; }
  // The game time of this frame; inside a physics step, the step's length.
  float Delta() const { return inStep ? kStepLength : gameDelta; }
  float RealDelta() const { return realDelta; }
  float Delta(TimeBase base) const { return base == TimeBase::Game ? Delta() : realDelta; }
  // 0 before the first frame.
  std::int64_t FrameCount() const { return frameCount; }
  // How far this frame lies beyond the last physics step: 0 to 1 steps.
  float StepBlend() const;

  // 1, unless somebody slows game time. Of several paces the slowest holds.
  float Scale() const;
  // Until the reason is released or destroyed, or gives another pace. So a slow motion that ends doesn't end the pause
  // over it.
  void Slow(const Tracked& reason, float pace);
  void Hold(const Tracked& reason) { Slow(reason, 0); }
  void Release(const Tracked& reason);

  int targetFrameRate = 60;

  void BeginFrame(double realSeconds);
  // `while (NextStep()) { ... }` runs the physics steps that are due.
  bool NextStep();

 private:
  double gameTime = 0;
  double realTime = 0;
  double unstepped = 0;
  float gameDelta = 0;
  float realDelta = 0;
  bool inStep = false;
  std::int64_t frameCount = 0;

  struct Brake {
    LifeId reason;
    float pace = 1;
  };
  std::vector<Brake> brakes;
};

inline Clock& Time() { return Clock::Current(); }
