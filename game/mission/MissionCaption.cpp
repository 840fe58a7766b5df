#include "game/mission/MissionCaption.h"

#include "game/mission/MissionCtrl.h"

MissionCaption MissionCaption::Current() {
  const MissionCtrl* const mission = MissionCtrl::Current();
  return mission ? mission->Caption() : MissionCaption();
}
