#pragma once

// What is left of a mode's plays of today. The free ones are used first.
struct PlaysLeft {
  int free = 0;
  int forVideo = 0;

  bool NextNeedsVideo() const { return free <= 0 && forVideo > 0; }
  bool IsNone() const { return free <= 0 && forVideo <= 0; }
};
