#pragma once

#include <algorithm>

// How a night of tower defence stands. The windows that tell it name their pages so.
enum class GiftStock { Plenty, Some, Few };

constexpr int kGiftsToHold = 35;  // with fewer the night is lost, in all but name
constexpr int kGiftsToFeast = 65;
// Each of these earns a star, and a star as much as a mission.
constexpr int kGiftsForStars[] = {kGiftsToHold, kGiftsToFeast, 90};

constexpr int StarsOf(int giftsLeft) {
  return static_cast<int>(std::ranges::count_if(kGiftsForStars, [=](int needed) { return giftsLeft >= needed; }));
}

constexpr GiftStock StockOf(int giftsLeft) {
  return giftsLeft >= kGiftsToFeast ? GiftStock::Plenty : giftsLeft >= kGiftsToHold ? GiftStock::Some : GiftStock::Few;
}
