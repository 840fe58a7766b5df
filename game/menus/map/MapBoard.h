#pragma once

#include "engine/ui/Ui.h"

// The city under the campaign's route. It follows a finger and glides on, glides to a stop, and never shows what lies
// beyond its edges.
class MapBoard {
 public:
  // `sight` is the part of the window that no button covers.
  void Bind(ui::Panel& city, ui::Panel& sight);
  void Advance();

  // Brings that point of the city into the lower half of what is in sight.
  void LookAt(Vec2 point, ui::Animate animate);
  // Above where it looks: at 1 the city is as small as the screen allows.
  void Hover(float height);
  // Glides down from there.
  void Descend() { descent = 1; }
  // Whether the middle of something is in sight, and at least so far from its left and right edge.
  bool Shows(ui::Object& object, float fromEdge = 0) const;
  // Whether the finger that is lifted now has moved the city, and meant nothing on it.
  bool WasDragged() const;
  bool IsDragged() const { return isHeld && WasDragged(); }

 private:
  // The least at which the city fills the screen.
  float LeastScale() const;
  void FillScreen();  // on a larger one the city grows
  Vec2 Held(Vec2 corner) const;

  Ref<ui::Panel> city;
  Ref<ui::Panel> sight;
  Vec2 goal{0, 0};      // of the city's corner
  Vec2 throwing{0, 0};  // how far the finger moved it in the last frames
  float way = 0;        // of the finger since it came down
  float descent = 0;    // what is left of it
  bool isHeld = false;
};
