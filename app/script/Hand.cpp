/*
 * Turns what the scripted fingers do into touch events for the input, and remembers where each one
 * is down, so that moves and releases start from there.
 */
#include "app/script/Hand.h"

#include "app/script/Words.h"
#include "engine/base/Clock.h"
#include "engine/input/InputState.h"

void Hand::Press(Finger finger, Vec2 position) {
  if (std::exchange(PositionOf(finger), position)) Fail("that finger is down already");
  Input().FingerDown(NumberOf(finger), position);
  passFrame();
}

void Hand::Move(Finger finger, Vec2 to, float seconds) {
  const std::optional<Vec2> from = std::exchange(PositionOf(finger), to);
  if (!from) Fail("that finger is not down");
  for (float done = 0; done < 1;) {
    // Without a time, one event goes straight to the goal. Otherwise each frame adds its share:
    // 0.02 seconds of a move of 0.5 add 0.04.
    done = seconds > 0 ? done + Time().RealDelta() / seconds : 1;
    Input().FingerMove(NumberOf(finger), Lerp(*from, to, done));
    passFrame();
  }
}

void Hand::Release(Finger finger) {
  const std::optional<Vec2> position = std::exchange(PositionOf(finger), std::nullopt);
  if (!position) Fail("that finger is not down");
  Input().FingerUp(NumberOf(finger), *position);
  passFrame();
}

void Hand::Tap(Vec2 position) {
  constexpr int kFramesDown = 3;
  Press(Finger::Free, position);
  // `Press` has let the first of the three frames pass already.
  for (int frame = 1; frame < kFramesDown; ++frame) passFrame();
  Release(Finger::Free);
}

void Hand::Drag(Vec2 from, Vec2 to, float seconds) {
  Press(Finger::Free, from);
  Move(Finger::Free, to, seconds);
  Release(Finger::Free);
}
