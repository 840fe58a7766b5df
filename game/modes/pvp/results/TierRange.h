#pragma once

#include "game/core/GameUtil.h"
#include "game/data/rows/PvpRankEntity.h"

// The scores of a tier: from `min` up to, and without, `max`.
struct TierRange {
  explicit TierRange(const PvpRankEntity& tier) {
    const auto bounds = SplitViews(tier.score, '-');
    min = GameUtil::ToInt(bounds.front());
    max = GameUtil::ToInt(bounds.back());
  }

  bool Holds(int score) const { return min <= score && score < max; }

  int min = 0;
  int max = 0;
};
