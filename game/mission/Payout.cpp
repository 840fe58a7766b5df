/*
 * Splits a win into its items and applies the lead's percentage only to their sum.
 */
#include "game/mission/Payout.h"

#include <cmath>

#include "engine/base/Scalar.h"

Payout Payout::Of(const MissionEarnings& earnings, float incomePerCent) {
  constexpr int kRewardPerExtraTask = 5;  // each pays one fifth of it
  return {.currency = earnings.currency,
          .mission = earnings.reward,
          .bonus = earnings.reward / 2,
          .extraTasks = earnings.extraTasksWon * earnings.reward / kRewardPerExtraTask,
          .photoScore = earnings.photoScore,
          .streak = earnings.streakBonus,
          .incomePerCent = incomePerCent};
}

int Payout::Total() const {
  constexpr float kPerCent = 100;
  return ToInt(std::nearbyint((incomePerCent / kPerCent + 1) * static_cast<float>(Sum())));
}
