#pragma once

#include "engine/base/EnumWords.h"

// Why a mission is lost.
NAMED_ENUM(MissionFailType, None,
           子弹耗尽,        // no bullet is left, and the goal is not reached
           关卡超时,        // time ran out
           目标非意外死亡,  // one who had to die by accident was shot
           目标死亡,        // one who had to be protected died, of anything
           目标抵达终点,    // one who had to be stopped got away
           非目标死亡,      // somebody died who was no target
           玩家死亡,        // the player died; needs no rule in the level
           玩家击杀);       // the player shot one whom he had to spare
ENUM_WORDS(MissionFailType, {子弹耗尽, "outOfBullets"}, {关卡超时, "outOfTime"}, {目标非意外死亡, "noAccident"},
           {目标死亡, "death"}, {目标抵达终点, "escape"}, {非目标死亡, "bystanderDeath"}, {玩家死亡, "playerDeath"},
           {玩家击杀, "shotByPlayer"});
