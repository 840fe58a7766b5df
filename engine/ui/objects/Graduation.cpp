/*
 * Paints a dial if it has a number of ticks and a ruler otherwise, in its own colour instead of
 * the ink passed in.
 */
#include "engine/ui/objects/Graduation.h"

#include "engine/ui/paint/Painter.h"

namespace ui {

void Graduation::PaintContent(Painter& painter, Color) const {
  if (Greyed()) painter.Grey();
  if (dialTicks > 0) {
    painter.DrawDial(Box(), dialTicks, tickSize, color);
  } else {
    painter.DrawRuler(Box(), color);
  }
}

}  // namespace ui
