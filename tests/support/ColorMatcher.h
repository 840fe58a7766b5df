/*
 * Matches a colour when all four channels are off by less than 0.06: 0.50 passes for 0.55, not
 * 0.57.
 */
#pragma once

#include <gmock/gmock.h>

#include <algorithm>
#include <cmath>

#include "engine/base/Color.h"

// A pixel of about that colour.
MATCHER_P(Looks, wanted, ToText(wanted)) {
  *result_listener << ToText(arg);
  const Color off = arg - wanted;
  return std::max({std::abs(off.r), std::abs(off.g), std::abs(off.b), std::abs(off.a)}) < 0.06f;
}
