#pragma once

#include <functional>

#include "game/progression/modes/PvpMode.h"
#include "game/sdk/CommonRank.h"

// A bare client of the two PVP boards, which keeps no periods and sends no user info. The game uses `RankMgr`.
namespace PvpRequestUrl {

void GetPvpUserList(std::function<void(const CommonRankData& board, PvpMode mode)> callback, PvpMode mode);
// The answer is only logged.
void SetRanks(float score, PvpMode mode);

}  // namespace PvpRequestUrl
