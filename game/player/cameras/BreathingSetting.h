#pragma once

#include "engine/base/Describe.h"
#include "engine/base/Vector.h"

// The sway of a view that is held still: a figure of eight around the point where the aim came to rest. Guns carry the
// values; a camera runs its own copy.
class BreathingSetting {
 public:
  // How far pitch and yaw swing to either side, in tenths of a degree.
  float xPeak = 1.1f;
  float yPeak = 1.1f;
  float cycle = 2;        // seconds of one swing of the pitch; the yaw takes twice as long
  float interval = 0.2f;  // seconds of stillness before it begins

  // From its beginning, around wherever the aim is after the interval.
  void StartBreathing();
  // The angles stay where they are.
  void EndBreathing() { isStart = false; }
  bool IsStart() const { return isStart; }
  // Overwrites (pitch, yaw): whoever else wants to change them ends the sway first.
  void DoBreathing(Vec2& angles, float seconds);

 private:
  void ResetCore(Vec2 angles);

  float time = 0;
  Vec2 core;
  Vec2 direction{1, 1};
  bool isSetCore = false;
  bool isStart = false;

  DESCRIBE(BreathingSetting, (), xPeak, yPeak, cycle, interval)
};
