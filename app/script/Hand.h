#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <optional>

#include "engine/base/Vector.h"

// The scripted player's fingers. Positions are the input's pixels. Whatever a finger does lets at least a frame pass,
// and throws the reason when that finger can't do it.
class Hand {
 public:
  // The first two hold things; the free one taps, drags and aims meanwhile.
  enum class Finger { First, Second, Free };

  explicit Hand(std::function<void()> passFrame) : passFrame(std::move(passFrame)) {}

  // As the input knows it. No real finger has a negative number.
  static std::int64_t NumberOf(Finger finger) { return -1 - static_cast<int>(finger); }

  void Press(Finger finger, Vec2 position);
  void Move(Finger finger, Vec2 to, float seconds);
  void Release(Finger finger);
  // When the screen is lost, and the input has ended all touches itself.
  void Forget() { positions = {}; }

  void Tap(Vec2 position);
  void Drag(Vec2 from, Vec2 to, float seconds);

 private:
  std::optional<Vec2>& PositionOf(Finger finger) { return positions[static_cast<int>(finger)]; }

  std::function<void()> passFrame;
  std::array<std::optional<Vec2>, 3> positions;  // none while that finger is up
};
