/*
 * Turns the seconds since the opening began into the city's height and the stops' sizes.
 */
#include "game/menus/map/MapOpening.h"

#include "engine/tween/Ease.h"

float MapOpening::Height() const { return Eased(Ease::InOutSine, InverseLerp(kLanding, kDescent, now)); }

float MapOpening::SizeOf(int level) const {
  constexpr float kApart = 0.15f;
  constexpr float kGrowth = 0.3f;
  if (!IsRunning()) return 1;
  // Level 3 starts at 2.7 seconds and is full-sized at 3.
  const float start = kLanding + kApart * static_cast<float>(level - 1);
  return Eased(Ease::OutBack, Clamp01((now - start) / kGrowth));
}
