#pragma once

#include "engine/base/Math.h"

// A new chapter's show: the whole city, and then a descent to the first mission, whose stop comes up with its
// neighbours.
class MapOpening {
 public:
  void Begin() { now = 0; }
  void Advance(float seconds) { now += seconds; }
  void Finish() { now = kOver; }

  bool IsRunning() const { return now < kOver; }
  bool IsDue() const { return now == 0; }
  bool HasLanded() const { return now >= kLanding; }
  // For MapBoard::Hover.
  float Height() const;
  // How large the stop of that level is, for its usual size.
  float SizeOf(int level) const;

 private:
  // Seconds from its beginning.
  static constexpr float kDescent = 1.2f;
  static constexpr float kLanding = 2.4f;
  static constexpr float kOver = 3.1f;

  float now = kOver;
};
