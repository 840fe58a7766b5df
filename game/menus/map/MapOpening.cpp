#include "game/menus/map/MapOpening.h"

#include "engine/tween/Ease.h"

Vec2 MapOpening::ViewBetween(Vec2 start, Vec2 end) const {
  return Lerp(start, end, Eased(Ease::InOutSine, Clamp01(now / kLanding)));
}

float MapOpening::SizeOf(int level) const {
  constexpr float kApart = 0.15f;
  constexpr float kGrowth = 0.3f;
  if (!IsRunning()) return 1;
  const float start = kLanding + kApart * static_cast<float>(level - 1);
  return Eased(Ease::OutBack, Clamp01((now - start) / kGrowth));
}
