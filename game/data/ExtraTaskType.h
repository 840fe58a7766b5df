#pragma once

#include "engine/base/EnumWords.h"

// Head-shot kills, kills by props, kills, kills at once, staying unseen, passing within so many bullets.
NAMED_ENUM(ExtraTaskType, 爆头击杀数目, 道具击杀数目, 击杀敌人数目, 同时击杀人数目, 不被其他人发现, x发子弹下通关);
ENUM_WORDS(ExtraTaskType, {爆头击杀数目, "headShots"}, {道具击杀数目, "propKills"}, {击杀敌人数目, "kills"},
           {同时击杀人数目, "killsAtOnce"}, {不被其他人发现, "unseen"}, {x发子弹下通关, "withinBullets"});
