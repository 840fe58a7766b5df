#include "game/menus/map/MapRoute.h"

#include <algorithm>

#include "engine/ui/paint/Painter.h"

void MapRoute::Show(Vec2 newStart, Vec2 newEnd) {
  start = newStart;
  end = newEnd;
  Repaint();
}

void MapRoute::PaintContent(ui::Painter& painter, Color) const {
  constexpr float kSize = 10;
  constexpr float kApart = 20;
  constexpr float kBend = 0.12f;  // of its length
  const Vec2 way = end - start;
  const Vec2 bend = Vec2{-way.y, way.x} * kBend;
  const int dots = std::max(1, ToInt(Length(way) / kApart));
  ui::BoxLook look = ui::BoxLook::Plain({0.77f, 0.95f, 0.29f, 1}, kSize);
  look.border = 1.5f;
  look.borderColor = {0.04f, 0.07f, 0.1f, 0.85f};
  for (int i = 1; i < dots; ++i) {
    const float at = static_cast<float>(i) / static_cast<float>(dots);
    if (at > progress) break;
    const Vec2 middle = start + way * at + bend * (4 * at * (1 - at));
    painter.DrawBox({middle.x - kSize / 2, middle.y - kSize / 2, kSize, kSize}, look);
  }
}
