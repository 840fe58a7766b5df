#include "game/modes/racing/road/RoadJourney.h"

#include <numbers>

// A winding valley, whose crests are so soft that nothing hides behind them.
Vec2 RoadJourney::WayAt(double z) const {
  // Tracks of different lengths wind differently.
  const double place = z + static_cast<double>(sections.size()) * kSectionLength;
  const auto wave = [place](double length) {
    return static_cast<float>(std::cos(place * 2 * std::numbers::pi / length));
  };
  return {(wave(700) * 50 + wave(450) * 6) * winding, wave(560) * -5 + wave(280) * -0.6f};
}

float RoadJourney::BendAt(float z) const {
  constexpr double kStep = 10;
  const float aside = WayAt(z + kStep).x - 2 * WayAt(z).x + WayAt(z - kStep).x;
  return aside / static_cast<float>(kStep * kStep);
}
