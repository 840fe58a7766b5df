#pragma once

#include "engine/ui/objects/Object.h"

namespace ui {

// The ticks of an instrument: a ruler along its longer side or, with a number of ticks, a dial.
class Graduation : public Object {
 public:
  void SetColor(Color newColor) { Restyle(color, newColor); }
  void SetDialTicks(int count) { Restyle(dialTicks, count); }
  void SetTickSize(Vec2 widthAndLength) { Restyle(tickSize, widthAndLength); }

 protected:
  Vec2 MeasureContent(float) override { return {tickSize.y, tickSize.y}; }
  void PaintContent(Painter& painter, Color ink) const override;

 private:
  Color color{1, 1, 1, 1};
  int dialTicks = 0;
  Vec2 tickSize{1, 10};
};

}  // namespace ui
