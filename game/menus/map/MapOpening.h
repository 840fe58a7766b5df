#pragma once

#include "engine/base/Math.h"

// A new chapter's show: the view glides over its city to the first mission, whose stop comes up with its neighbours.
class MapOpening {
 public:
  void Begin() { now = 0; }
  void Advance(float seconds) { now += seconds; }
  void Finish() { now = kOver; }

  bool IsRunning() const { return now < kOver; }
  bool IsDue() const { return now == 0; }
  bool HasLanded() const { return now >= kLanding; }
  // Where on the way from `start` the view is.
  Vec2 ViewBetween(Vec2 start, Vec2 end) const;
  // How large the stop of that level is, for its usual size.
  float SizeOf(int level) const;

 private:
  // Seconds from its beginning.
  static constexpr float kLanding = 1.7f;
  static constexpr float kOver = 2.4f;

  float now = kOver;
};
