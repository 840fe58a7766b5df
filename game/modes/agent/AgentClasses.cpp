/*
 * Adds the agent mode's controllers, its spawn and its windows to the class registry that it is
 * given, with one `Add` for each type. Another class that is to be registered here needs a line of
 * its own and its header above, as the type is passed as a template argument.
 */
#include "game/modes/agent/AgentClasses.h"

#include "engine/render/Camera.h"
#include "engine/scene/ClassRegistry.h"
#include "game/modes/agent/AgentCtrl.h"
#include "game/modes/agent/AgentPlayerCtrl.h"
#include "game/modes/agent/AgentSpawn.h"
#include "game/modes/agent/windows/ActivityRandomWindow.h"
#include "game/modes/agent/windows/ActivityWarningWindow.h"
#include "game/modes/agent/windows/ActivityWindow.h"
#include "game/modes/agent/windows/AgentFailedWindow.h"
#include "game/modes/agent/windows/AgentPauseWindow.h"
#include "game/modes/agent/windows/AirDropWindow.h"
#include "game/modes/agent/windows/BagWindow.h"
#include "game/npc/NpcController.h"
#include "game/player/cameras/CameraMove.h"
#include "game/player/cameras/SightCtrl.h"

void RegisterAgentClasses(ClassRegistry& classes) {
  classes.Add<AgentCtrl>();
  classes.Add<AgentPlayerCtrl>();
  classes.Add<AgentSpawn>();

  classes.Add<ActivityRandomWindow>();
  classes.Add<ActivityWarningWindow>();
  classes.Add<ActivityWindow>();
  classes.Add<AgentFailedWindow>();
  classes.Add<AgentPauseWindow>();
  classes.Add<AirDropWindow>();
  classes.Add<BagWindow>();
}
