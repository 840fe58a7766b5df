/*
 * Turns a period's counts into a win rate, 0 before any match.
 */
#include "game/progression/modes/Player.h"

#include "engine/base/Math.h"

int Player::GetRateOfWin() const {
  if (pvpEnterPeriod == 0) return 0;
  return ToInt(static_cast<float>(pvpWinPeriod) / static_cast<float>(pvpEnterPeriod) * 100);
}
