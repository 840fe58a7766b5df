#include "engine/base/TimeSpan.h"

#include <algorithm>
#include <cmath>

TimeSpan TimeSpan::FromUnits(double count, int64_t unit) {
  if (std::isnan(count)) return {};
  // Ten thousand years: two such spans still add up without overflow.
  constexpr double kLongest = 3'652'425.0 * kTicksPerDay;
  const double limit = kLongest / static_cast<double>(unit);
  // Whole units and the rest apart: a double has too few digits for the ticks of a time stamp.
  double whole = 0;
  const double fraction = std::modf(std::clamp(count, -limit, limit), &whole);
  return TimeSpan(static_cast<int64_t>(whole) * unit + std::llround(fraction * static_cast<double>(unit)));
}
