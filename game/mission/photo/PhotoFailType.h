#pragma once

#include "engine/base/EnumWords.h"

// Why a photo mission is lost.
NAMED_ENUM(PhotoFailType,
           子弹耗尽 = 1,    // the films are used up; needs no rule in the level
           关卡超时,        // time ran out
           目标非意外死亡,  // a target died of a bullet or a rocket
           目标死亡,        // a target died, of anything
           目标抵达终点);   // a target got away
ENUM_WORDS(PhotoFailType, {子弹耗尽, "outOfFilms"}, {关卡超时, "outOfTime"}, {目标非意外死亡, "noAccident"},
           {目标死亡, "death"}, {目标抵达终点, "escape"});
