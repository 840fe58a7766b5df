#pragma once

#include "game/progression/VariousTimesManager.h"

// How far a new player is in his first screen, the choice of a lead. Two tips' counters tell.
namespace RoleGuide {

inline constexpr char kRole[] = "1";             // whom he is told to choose
inline constexpr char kWelcomeTip[] = "tip001";  // counted when it is closed
inline constexpr char kMissionTip[] = "tip002";  // counted when he starts the first mission

// -1 while guides are off.
inline int TimesSeen(const char* tip) { return VariousTimesManager::Instance().GetGameTipTimes(tip); }
inline bool AwaitsChoice() { return TimesSeen(kWelcomeTip) == 1 && TimesSeen(kMissionTip) == 0; }

}  // namespace RoleGuide
