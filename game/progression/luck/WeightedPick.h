#pragma once

#include <functional>
#include <optional>

#include "engine/base/Random.h"

// The sum of what `weightOf`, a function or a member, gives for each entry.
int TotalWeight(const auto& entries, auto weightOf) {
  int total = 0;
  for (const auto& entry : entries) total += std::invoke(weightOf, entry);
  return total;
}

// The place of an entry, drawn with a chance in proportion to its weight. Nothing when all weigh nothing.
std::optional<int> WeightedPick(const auto& entries, auto weightOf) {
  int rest = Random().Range(0, TotalWeight(entries, weightOf));
  int place = 0;
  for (const auto& entry : entries) {
    rest -= std::invoke(weightOf, entry);
    if (rest < 0) return place;
    ++place;
  }
  return std::nullopt;
}
