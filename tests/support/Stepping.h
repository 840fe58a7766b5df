#pragma once

#include <functional>

#include "engine/Engine.h"
#include "engine/base/LogCapture.h"

// What TestEngine and GameTest share: a captured log, and time that passes by hand in sixtieths of a second.
class Stepping {
 public:
  static constexpr double kFrameSeconds = 1.0 / 60;

  LogCapture log;

  void Frames(int count = 1);
  // Real seconds.
  void Advance(double seconds);
  // Says whether the condition came true in time.
  bool AdvanceUntil(const std::function<bool()>& condition, double mostSeconds = 10);

 protected:
  virtual ~Stepping() = default;

 private:
  virtual Engine& Stepped() = 0;
};
