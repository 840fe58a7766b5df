#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "engine/Engine.h"
#include "engine/base/LogCapture.h"

// The pace of game time, until the test sets another.
void SetPace(float pace);

// What TestEngine and GameTest share: a captured log, and time that passes by hand in sixtieths of a second.
// An error in the log fails the test at its end, unless the test has taken it.
class Stepping {
 public:
  static constexpr double kFrameSeconds = 1.0 / 60;

  LogCapture log;

  // Those since the last call, for a test that expects them.
  [[nodiscard]] std::vector<std::string> TakeErrors() { return std::exchange(log.errors, {}); }

  void Frames(int count = 1);
  // Real seconds.
  void Advance(double seconds);
  // Says whether the condition came true in time.
  bool AdvanceUntil(const std::function<bool()>& condition, double mostSeconds = 10);

 protected:
  virtual ~Stepping();

 private:
  virtual Engine& Stepped() = 0;
};
