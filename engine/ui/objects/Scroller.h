#pragma once

#include "engine/ui/layout/Placement.h"

namespace ui {

class Painter;
class Panel;
struct Finger;

enum class Animate { No, Yes };

// Moves the children of a panel along one axis: follows a finger, glides on after it, gives like rubber at the ends.
// Its panel raises `Scrolled` and `ScrollEnded`.
class Scroller {
 public:
  Scroller(Panel& panel, Axis axis) : axis(axis), panel(panel) {}

  const Axis axis;

  float Position() const { return position; }  // 0 at the start; outside its range while it gives
  float Range();                               // the largest position
  void ScrollTo(float target, Animate animate = Animate::No);
  // No further than needed to have that stretch of the content in view.
  void Reveal(float start, float length, Animate animate = Animate::No);

  // For its panel.
  void SetExtent(float viewLength, float contentLength);
  void OnFingerDown(Finger& finger);
  void OnFingerMoved(Finger& finger);
  void OnFingerUp(Finger& finger);
  bool OnWheel(float notches);
  bool Advance();
  void PaintThumb(Painter& painter, const Rect& box, Color ink) const;

 private:
  enum class State { Resting, Dragged, Gliding, Homing };

  float Held(float wanted) const;
  float FingerAt(const Finger& finger) const;
  void MoveTo(float newPosition);
  void HomeIn(float target);
  void Glide(float seconds);
  void Home(float seconds);
  void Rest();

  Panel& panel;
  State state = State::Resting;
  float view = 0;
  float range = 0;
  float position = 0;
  float lastFramePosition = 0;
  float goal = 0;
  float speed = 0;  // units a second
  float grip = 0;   // the point of the content that the finger holds
  int fingerId = 0;
  float thumbAlpha = 0;
};

}  // namespace ui
