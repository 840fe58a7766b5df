/*
 * Adds AgentMgr to the class registry that the caller passes in.
 */
#include "game/side_modes/SideModesClasses.h"

#include "engine/scene/ClassRegistry.h"
#include "game/side_modes/AgentMgr.h"

void RegisterSideModesClasses(ClassRegistry& classes) { classes.Add<AgentMgr>(); }
