#pragma once

#include "engine/base/Enum.h"

// What daily and weekly tasks count.
NAMED_ENUM(TaskType,
           每日登录,       // days on which the game was started
           看广告,         // videos watched
           击杀,           // kills
           爆头,           // head shots
           打靶,           // rounds of target practice won
           刷钱关,         // special missions won
           主线,           // main missions played
           Pvp,            // matches played
           消耗体力,       // stamina spent
           花费钞票,       // coins spent
           主线关推进数);  // campaign missions passed for the first time
