/*
 * Reckons the tokens of a match in a fixed order, because bonus and suit are shares of the total
 * so far.
 */
#include "game/modes/pvp/results/PvpTokens.h"

#include "engine/base/Math.h"

PvpTokens PvpTokens::Reckon(int basic, int rank, int headShotKills, float suitShare) {
  constexpr int kPerHeadShot = 10;
  constexpr float kBonusShare = 0.4f;

  PvpTokens tokens{.basic = basic, .rank = rank, .headShots = kPerHeadShot * headShotKills};
  tokens.bonus = ToInt(static_cast<float>(tokens.Total()) * kBonusShare);
  // With 50, 30 and 2 head shots the total is 100 and the bonus 40; a suitShare of 0.5 then gives
  // 210 - 140 = 70.
  tokens.suit = ToInt((1 + suitShare) * static_cast<float>(tokens.Total())) - tokens.Total();
  return tokens;
}
