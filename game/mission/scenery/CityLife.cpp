#include "game/mission/scenery/CityLife.h"

#include "game/core/EngineNotifications.h"
#include "game/core/GameMode.h"
#include "game/mission/MissionCtrl.h"
#include "game/mission/scenery/GivesWay.h"
#include "game/mission/scenery/Playground.h"

void CityLife::OnCreate() { EngineNotifications::MissionEntitiesLoaded.Add(this, &CityLife::MakeRoom); }

void CityLife::MakeRoom() {
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return;
  const bool isStaged = CurrentMode().CampaignRow() != nullptr;
  const Playground playground(*mission);
  for (GivesWay* const thing : Object().FindAllBelow<GivesWay>()) {
    if (!isStaged || playground.IsDisturbedBy(*thing)) Destroy(thing->Object());
  }
}
