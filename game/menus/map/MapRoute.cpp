#include "game/menus/map/MapRoute.h"

#include <algorithm>

#include "engine/ui/paint/Painter.h"

namespace {

void PaintLeg(ui::Painter& painter, Vec2 start, Vec2 end, float size, float alpha, float progress) {
  constexpr float kBend = 0.12f;  // of its length
  const Vec2 way = end - start;
  const Vec2 bend = Vec2{-way.y, way.x} * kBend;
  const int dots = std::max(1, ToInt(Length(way) / (2 * size)));
  ui::BoxLook look = ui::BoxLook::Plain({0.77f, 0.95f, 0.29f, alpha}, size);
  look.border = size * 0.15f;
  look.borderColor = {0.04f, 0.07f, 0.1f, 0.85f * alpha};
  for (int i = 1; i < dots; ++i) {
    const float at = static_cast<float>(i) / static_cast<float>(dots);
    if (at > progress) break;
    const Vec2 middle = start + way * at + bend * (4 * at * (1 - at));
    painter.DrawBox({middle.x - size / 2, middle.y - size / 2, size, size}, look);
  }
}

}  // namespace

void MapRoute::Show(std::vector<Vec2> newStops) {
  stops = std::move(newStops);
  Repaint();
}

void MapRoute::PaintContent(ui::Painter& painter, Color) const {
  constexpr float kSize = 10;
  constexpr float kOldSize = 7;
  constexpr float kFading = 0.7f;  // of each leg behind
  if (stops.size() < 2) return;
  float alpha = 1;
  for (size_t end = stops.size() - 2; end > 0; --end) {
    alpha *= kFading;
    PaintLeg(painter, stops[end - 1], stops[end], kOldSize, alpha, 1);
  }
  PaintLeg(painter, stops[stops.size() - 2], stops.back(), kSize, 1, progress);
}
