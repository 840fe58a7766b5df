#pragma once

#include "engine/base/Enum.h"

// Head-shot kills, kills by props, kills, kills at once, staying unseen, passing within so many bullets.
NAMED_ENUM(ExtraTaskType, 爆头击杀数目, 道具击杀数目, 击杀敌人数目, 同时击杀人数目, 不被其他人发现, x发子弹下通关);
