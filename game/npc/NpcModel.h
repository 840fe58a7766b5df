#pragma once

#include "engine/base/Enum.h"

// The build of a body: the hundreds of its id in the Npc table.
NAMED_ENUM(NpcModel, None, Man_Strong, Man_Normal, Woman_Normal, Man_Fat, Man_Player, Man_Normal_New = 7,
           Woman_Normal_New);
