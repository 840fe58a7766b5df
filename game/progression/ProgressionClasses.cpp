/*
 * Adds the progression managers to the class registry that the caller passes in. Each entry names
 * its class as a template argument, so the full header of that class has to be included above. The
 * blank lines group the entries roughly by the subfolder of their headers.
 */
#include "game/progression/ProgressionClasses.h"

#include "engine/scene/ClassRegistry.h"
#include "game/progression/CardMgr.h"
#include "game/progression/PowerManager.h"
#include "game/progression/TaskMgr.h"
#include "game/progression/TicketManager.h"
#include "game/progression/WeekTaskMgr.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/campaign/PhotoMgr.h"
#include "game/progression/festivals/FestivalManager.h"
#include "game/progression/home/HomeManager.h"
#include "game/progression/luck/LotteryManager.h"
#include "game/progression/luck/SpinManager.h"
#include "game/progression/modes/ActivityManager.h"
#include "game/progression/modes/AgentMgr.h"
#include "game/progression/modes/PvpMgr.h"
#include "game/progression/weapons/WeaponManager.h"

void RegisterProgressionClasses(ClassRegistry& classes) {
  classes.Add<CardMgr>();
  classes.Add<PowerManager>();
  classes.Add<TaskMgr>();
  classes.Add<TicketManager>();
  // TaskMgr reaches this one through Instance(), both for counting progress and for beginning a
  // week, so the two entries belong together.
  classes.Add<WeekTaskMgr>();
  classes.Add<FestivalManager>();

  classes.Add<EquipmentManager>();

  classes.Add<MissionsManager>();
  classes.Add<PhotoMgr>();

  classes.Add<HomeManager>();

  classes.Add<LotteryManager>();
  classes.Add<SpinManager>();

  classes.Add<ActivityManager>();
  classes.Add<AgentMgr>();
  classes.Add<PvpMgr>();

  classes.Add<WeaponManager>();
}
