#pragma once

#include "engine/base/Enum.h"

// Where a mission stands. None holds before it starts and once the player leaves or restarts it.
NAMED_ENUM(MissionState, None, CG, Briefing, Sniping, KillCam, Paused, Fail, Pass, DeathCam, Revive);
