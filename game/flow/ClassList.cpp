/*
 * Fills the class registry by passing it to one function for each area of the game, as
 * RegisterFlowClasses is for this folder. The constructor of Game calls it, so the classes are
 * known before Game::Boot loads the first scene. A new area needs its header and its call here; a
 * new class in an area that is already listed goes into that area's own function instead.
 */
#include "game/flow/ClassList.h"

#include "game/activities/ActivitiesClasses.h"
#include "game/arsenal/ArsenalClasses.h"
#include "game/core/CoreClasses.h"
#include "game/data/DataClasses.h"
#include "game/effects/EffectsClasses.h"
#include "game/flow/FlowClasses.h"
#include "game/homebase/HomeBaseClasses.h"
#include "game/hud/HudClasses.h"
#include "game/menus/MenusClasses.h"
#include "game/mission/MissionClasses.h"
#include "game/modes/agent/AgentClasses.h"
#include "game/modes/pvp/PvpWindowClasses.h"
#include "game/modes/pvp/match/PvpMatchClasses.h"
#include "game/modes/racing/RacingClasses.h"
#include "game/modes/target/TargetClasses.h"
#include "game/modes/tower/TowerClasses.h"
#include "game/npc/NpcClasses.h"
#include "game/player/PlayerClasses.h"
#include "game/progression/ProgressionClasses.h"
#include "game/results/ResultsClasses.h"
#include "game/sdk/SdkClasses.h"
#include "game/shop/ShopClasses.h"
#include "game/ui/UiClasses.h"

void RegisterGameClasses(ClassRegistry& classes) {
  // The calls stand in alphabetical order and pass nothing to one another, so a new one can go
  // where its name belongs.
  RegisterActivitiesClasses(classes);
  RegisterAgentClasses(classes);
  RegisterArsenalClasses(classes);
  RegisterCoreClasses(classes);
  RegisterDataClasses(classes);
  RegisterEffectsClasses(classes);
  RegisterFlowClasses(classes);
  RegisterHomeBaseClasses(classes);
  RegisterHudClasses(classes);
  RegisterMenusClasses(classes);
  RegisterMissionClasses(classes);
  RegisterNpcClasses(classes);
  RegisterPlayerClasses(classes);
  RegisterProgressionClasses(classes);
  RegisterPvpMatchClasses(classes);
  RegisterPvpWindowClasses(classes);
  RegisterRacingClasses(classes);
  RegisterResultsClasses(classes);
  RegisterSdkClasses(classes);
  RegisterShopClasses(classes);
  RegisterTargetClasses(classes);
  RegisterTowerClasses(classes);
  RegisterUiClasses(classes);
}
