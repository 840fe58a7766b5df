#pragma once

#include "engine/base/Routine.h"
#include "game/sdk/IPlatformService.h"

// What the stand-in shows in place of a rewarded video: a cover over all windows that counts real seconds down and
// takes every touch. It answers the request when the time is up, or when the player closes it.
Routine ShowVideoCover(PlatformRequest request, float seconds);
