#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

// Colours over a time from 0 to 1, with straight lines between them. White without keys.
struct ColorRamp {
  struct Key {
    float time = 0;
    Color color;
  };

  std::vector<Key> keys;  // in the order of their times

  Color Evaluate(float time) const;
};

// "time:rrggbbaa" pairs, separated by blanks.
bool FromText(std::string_view text, ColorRamp& ramp);
std::string ToText(const ColorRamp& ramp);
