/*
 * Counts the seconds of a search and tells when to send the request or give up.
 */
#include "game/modes/pvp/lobby/SearchClock.h"

#include "game/core/GameUtil.h"

void SearchClock::Start() {
  randomTime = static_cast<float>(GameUtil::GetRandom(2, 5));
  matchingTime = 0;
  enterGame = true;
}

SearchClock::Due SearchClock::Step(float seconds) {
  matchingTime += seconds;
  // With a randomTime of 3, the first step past 3 returns Request and clears enterGame, so later
  // steps fall through.
  if (matchingTime > randomTime && std::exchange(enterGame, false)) return Due::Request;
  return matchingTime >= overtimeDuration ? Due::GivingUp : Due::Nothing;
}

std::string SearchClock::Text() const { return Format("00 : {0:D2}", static_cast<int>(matchingTime)); }
