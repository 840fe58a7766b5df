#pragma once

// How a night of tower defence stands. The windows that tell it name their pages so.
enum class GiftStock { Plenty, Some, Few };

constexpr GiftStock StockOf(int giftsLeft) {
  return giftsLeft > 60 ? GiftStock::Plenty : giftsLeft > 30 ? GiftStock::Some : GiftStock::Few;
}
