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

  // The last one set; 0 while anybody holds the time.
  float Scale() const;
  void SetScale(float value);
  // Stops game time until every reason is released or destroyed, so that a guide which closes doesn't end the pause
  // under it. The scale that was set is kept meanwhile.
  void Hold(const Tracked& reason);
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
  float scale = 1;
  bool inStep = false;
  std::int64_t frameCount = 0;
  std::vector<LifeId> holds;
};

inline Clock& Time() { return Clock::Current(); }
