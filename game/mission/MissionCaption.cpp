/*
 * Asks the current mission director for its caption; without one, all texts are empty.
 */
#include "game/mission/MissionCaption.h"

#include "game/mission/MissionDirector.h"

MissionCaption MissionCaption::Current() {
  const MissionDirector* const mission = MissionDirector::Current();
  return mission ? mission->Caption() : MissionCaption();
}
