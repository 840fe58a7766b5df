#include "game/progression/ProgressionClasses.h"

#include "engine/scene/ClassRegistry.h"
#include "game/progression/PowerManager.h"
#include "game/progression/TaskMgr.h"
#include "game/progression/TicketManager.h"
#include "game/progression/WeekTaskMgr.h"
#include "game/progression/modes/AgentMgr.h"

void RegisterProgressionClasses(ClassRegistry& classes) {
  classes.Add<AgentMgr>();
  classes.Add<PowerManager>();
  classes.Add<TaskMgr>();
  classes.Add<TicketManager>();
  classes.Add<WeekTaskMgr>();
}
