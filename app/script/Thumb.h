#pragma once

#include <cstdint>
#include <functional>

#include "engine/base/Vector.h"

// A finger that drags the view, and is lifted and put down anew whenever it has run out of room. It comes down with
// its first stroke.
class Thumb {
 public:
  Thumb(std::int64_t finger, std::function<void()> passFrame, int framesInAir = 1);
  Thumb(const Thumb&) = delete;
  ~Thumb() { Lift(); }

  float ScreenHeight() const { return screen.y; }

  // Lets at least a frame pass.
  void Stroke(Vec2 pixels);
  // Reaches the game with the next frame.
  void Lift();

 private:
  const std::int64_t finger;
  const std::function<void()> passFrame;
  const int framesInAir;
  const Vec2 screen;
  Vec2 position;
  bool isDown = false;
};
