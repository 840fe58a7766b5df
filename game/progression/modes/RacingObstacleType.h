#pragma once

#include "engine/base/Enum.h"

// The names are the ids of the table RacingObstacle.
NAMED_ENUM(RacingObstacleType, None, Pass, JZX, Car01, Car02, Car03, Car04, Car05, Car06, Car07, Car08, Car09, Car10,
           Car11, Car12, ShangPo, LJX01, LJX02, LuZhui01, LZ01, LZ02, LZ03, DiCi, JiaSuDai, TieWang, TieZhaLan);
