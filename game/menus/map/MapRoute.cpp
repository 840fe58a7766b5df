#include "game/menus/map/MapRoute.h"

#include <algorithm>

#include "engine/ui/paint/Painter.h"

namespace {

constexpr Color kBeen{0.77f, 0.95f, 0.29f, 1};

}  // namespace

void MapRoute::Show(std::vector<Vec2> newStops, int newReached, int newFocus) {
  stops = std::move(newStops);
  reached = newReached;
  focus = newFocus;
  Repaint();
}

void MapRoute::PaintContent(ui::Painter& painter, Color) const {
  constexpr float kSmall = 8;
  constexpr float kLarge = 11;
  constexpr float kFading = 0.18f;  // with each leg
  const int legs = static_cast<int>(stops.size()) - 1;
  const int last = std::min(reached, legs) - 1;
  for (int leg = 0; leg <= last; ++leg) {
    const bool isRunning = leg == last && progress < 1;
    const int away = leg < focus ? focus - 1 - leg : leg - focus + 1;
    const float alpha = isRunning ? 1 : 1 - kFading * static_cast<float>(away);
    if (alpha <= 0) continue;
    PaintLeg(painter, leg, isRunning ? progress : 1, isRunning ? kLarge : kSmall, {kBeen.r, kBeen.g, kBeen.b, alpha});
  }
  if (reached < legs && progress >= 1) PaintLeg(painter, reached, 1, kLarge, ui::kWhite);
}

void MapRoute::PaintLeg(ui::Painter& painter, int leg, float share, float size, Color color) const {
  constexpr float kBend = 0.12f;  // of its length, always to one side: the way there and back are two lines
  const Vec2 start = stops[leg];
  const Vec2 end = stops[leg + 1];
  const Vec2 way = end - start;
  const Vec2 bend = Vec2{-way.y, way.x} * kBend;
  const int dots = std::max(1, ToInt(Length(way) / (size + 9)));
  ui::BoxLook look = ui::BoxLook::Plain(color, size);
  look.border = 1.5f;
  look.borderColor = {0.04f, 0.07f, 0.1f, 0.85f * color.a};
  for (int i = 1; i < dots; ++i) {
    const float at = static_cast<float>(i) / static_cast<float>(dots);
    if (at > share) break;
    const Vec2 middle = start + way * at + bend * (4 * at * (1 - at));
    painter.DrawBox({middle.x - size / 2, middle.y - size / 2, size, size}, look);
  }
}
