#include "game/menus/map/MapRoute.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Clock.h"
#include "engine/ui/paint/Painter.h"

namespace {

struct Dots {
  float size;
  Color color;
  float made = 1;   // how much of the leg they cover
  float wave = -1;  // how far along the leg it is
};

void PaintLeg(ui::Painter& painter, const MapRoute::Leg& leg, const Rect& sight, const Dots& dots) {
  constexpr float kWaveReach = 50;  // units along the leg
  constexpr float kWaveHeight = 0.7f;
  float length = 0;
  for (size_t i = 1; i < leg.size(); ++i) length += Distance(leg[i - 1], leg[i]);
  const int count = std::max(1, ToInt(length / (2 * dots.size)));
  size_t end = 1;    // of the stretch on which the dot lies
  float behind = 0;  // the length of those before it
  for (int i = 1; i < count; ++i) {
    const float share = static_cast<float>(i) / static_cast<float>(count);
    if (share > dots.made) break;
    const float at = share * length;
    float stretch = Distance(leg[end - 1], leg[end]);
    while (at > behind + stretch && end + 1 < leg.size()) {
      behind += stretch;
      ++end;
      stretch = Distance(leg[end - 1], leg[end]);
    }
    const Vec2 middle = Lerp(leg[end - 1], leg[end], InverseLerp(behind, behind + stretch, at));
    if (!sight.Contains(middle)) continue;
    const float size = dots.size * (1 + kWaveHeight * Clamp01(1 - std::abs(at - dots.wave * length) / kWaveReach));
    ui::BoxLook look = ui::BoxLook::Plain(dots.color, size);
    look.border = dots.size * 0.15f;
    look.borderColor = {0.04f, 0.07f, 0.1f, 0.85f * dots.color.a};
    painter.DrawBox({middle.x - size / 2, middle.y - size / 2, size, size}, look);
  }
}

}  // namespace

void MapRoute::Show(std::vector<Leg> newLegs, int newNext) {
  legs = std::move(newLegs);
  next = newNext;
  Repaint();
}

void MapRoute::Move(const Rect& newSight) {
  constexpr float kSeconds = 1.6f;  // from stop to stop
  constexpr float kPause = 1;       // of that time
  sight = newSight;
  wave = std::fmod(wave + Time().RealDelta() / kSeconds, 1 + kPause);
  Repaint();
}

void MapRoute::PaintContent(ui::Painter& painter, Color) const {
  constexpr Dots kQuiet{.size = 8, .color = {1, 1, 1, 0.85f}};
  constexpr Dots kNext{.size = 13, .color = {0.77f, 0.95f, 0.29f, 1}};
  for (int leg = 0; leg < std::ssize(legs); ++leg) {
    Dots dots = kQuiet;
    if (leg == next) {
      dots = kNext;
      dots.made = progress;
      dots.wave = wave;
    }
    PaintLeg(painter, legs[leg], sight, dots);
  }
}
