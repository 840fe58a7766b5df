#include "game/modes/agent/AgentClasses.h"

#include "engine/render/Camera.h"
#include "engine/scene/ClassRegistry.h"
#include "game/modes/agent/AgentPlayerCtrl.h"
#include "game/player/cameras/SightCtrl.h"

void RegisterAgentClasses(ClassRegistry& classes) { classes.Add<AgentPlayerCtrl>(); }
