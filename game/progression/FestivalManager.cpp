/*
 * Draws an index with a chance proportional to its weight.
 */
#include "game/progression/FestivalManager.h"

#include <numeric>

#include "engine/base/Random.h"

int FestivalManager::GetHalloPlayAni() const {
  int drawn = Random().Range(0, std::reduce(halloScareProlist.begin(), halloScareProlist.end()));
  for (int index = 0; index < std::ssize(halloScareProlist); ++index) {
    // With weights 20, 30, 50, a draw of 35 leaves 15, then -15: index 1.
    drawn -= halloScareProlist[index];
    if (drawn < 0) return index;
  }
  return 0;
}
