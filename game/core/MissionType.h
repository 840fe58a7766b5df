#pragma once

#include "engine/base/Enum.h"

// The mode that is being played. Main, Special and Photo are the campaign; their names begin the ids of its missions.
NAMED_ENUM(MissionType, Main, Special, Pvp, Target, Agent, Photo, Tower, Racing, Preview);

// The campaign's missions that cost stamina and pay coins.
constexpr bool IsMainOrSpecial(MissionType type) { return type == MissionType::Main || type == MissionType::Special; }
