#include "game/menus/map/MapRoute.h"

#include <algorithm>

#include "engine/ui/paint/Painter.h"

namespace {

void PaintLeg(ui::Painter& painter, const MapRoute::Leg& leg, float size, float alpha, float progress) {
  float length = 0;
  for (size_t i = 1; i < leg.size(); ++i) length += Distance(leg[i - 1], leg[i]);
  const int dots = std::max(1, ToInt(length / (2 * size)));
  ui::BoxLook look = ui::BoxLook::Plain({0.77f, 0.95f, 0.29f, alpha}, size);
  look.border = size * 0.15f;
  look.borderColor = {0.04f, 0.07f, 0.1f, 0.85f * alpha};
  size_t end = 1;    // of the stretch on which the dot lies
  float behind = 0;  // the length of those before it
  for (int i = 1; i < dots; ++i) {
    const float share = static_cast<float>(i) / static_cast<float>(dots);
    if (share > progress) break;
    const float at = share * length;
    float stretch = Distance(leg[end - 1], leg[end]);
    while (at > behind + stretch && end + 1 < leg.size()) {
      behind += stretch;
      ++end;
      stretch = Distance(leg[end - 1], leg[end]);
    }
    const Vec2 middle = Lerp(leg[end - 1], leg[end], InverseLerp(behind, behind + stretch, at));
    painter.DrawBox({middle.x - size / 2, middle.y - size / 2, size, size}, look);
  }
}

}  // namespace

void MapRoute::Show(std::vector<Leg> newLegs) {
  legs = std::move(newLegs);
  Repaint();
}

void MapRoute::PaintContent(ui::Painter& painter, Color) const {
  constexpr float kSize = 10;
  constexpr float kOldSize = 7;
  constexpr float kFading = 0.7f;  // of each leg behind
  if (legs.empty()) return;
  float alpha = 1;
  for (size_t old = legs.size() - 1; old > 0; --old) {
    alpha *= kFading;
    PaintLeg(painter, legs[old - 1], kOldSize, alpha, 1);
  }
  PaintLeg(painter, legs.back(), kSize, 1, progress);
}
