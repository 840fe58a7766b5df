#include "game/modes/pvp/lobby/SearchClock.h"

#include "game/core/GameUtil.h"

void SearchClock::Start() {
  const bool isSlow = GameUtil::GetRandom(0, 100) >= 80;
  randomTime = static_cast<float>(isSlow ? GameUtil::GetRandom(10, 15) : GameUtil::GetRandom(5, 11));
  matchingTime = 0;
  enterGame = true;
}

SearchClock::Due SearchClock::Step(float seconds) {
  matchingTime += seconds;
  if (matchingTime > randomTime && std::exchange(enterGame, false)) return Due::Request;
  return matchingTime >= overtimeDuration ? Due::GivingUp : Due::Nothing;
}

std::string SearchClock::Text() const { return Format("00 : {0:D2}", static_cast<int>(matchingTime)); }
