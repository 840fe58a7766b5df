#pragma once

// How a night of tower defence stands. The windows that tell it name their pages so.
enum class GiftStock { Plenty, Some, Few };

constexpr int kGiftsToHold = 35;  // with fewer the night is lost, in all but name
constexpr int kGiftsToFeast = 65;

constexpr GiftStock StockOf(int giftsLeft) {
  return giftsLeft >= kGiftsToFeast ? GiftStock::Plenty : giftsLeft >= kGiftsToHold ? GiftStock::Some : GiftStock::Few;
}
