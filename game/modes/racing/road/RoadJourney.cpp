#include "game/modes/racing/road/RoadJourney.h"

#include <numbers>

namespace {

constexpr float kLean = 11;  // metres up for each metre across, at a radius of one

// The bends swing out to either side by turns.
struct Swing {
  double length;  // metres
  double aside;
};
constexpr Swing kSwings[] = {{700, 50}, {450, 6}};

}  // namespace

Bend::Way RoadJourney::WayAt(float z) const {
  const double place = PlaceOnSwings(z);
  double heading = 0;
  for (const Swing& swing : kSwings) {
    const double turn = 2 * std::numbers::pi / swing.length;
    heading -= std::sin(place * turn) * turn * swing.aside;
  }
  return {.heading = static_cast<float>(heading) * winding,
          .slope = slopes.empty() ? 0 : slopes[SectionAt(z)],
          .lean = -BendAt(z) * kLean};
}

float RoadJourney::BendAt(float z) const {
  const double place = PlaceOnSwings(z);
  double bend = 0;
  for (const Swing& swing : kSwings) {
    const double turn = 2 * std::numbers::pi / swing.length;
    bend -= std::cos(place * turn) * turn * turn * swing.aside;
  }
  return static_cast<float>(bend) * winding;
}

// Tracks of different lengths wind differently.
double RoadJourney::PlaceOnSwings(float z) const {
  return static_cast<double>(z) + static_cast<double>(sections.size()) * kSectionLength;
}
