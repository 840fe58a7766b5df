#include "attic/progression/PvpRequestUrl.h"

#include "game/core/DebugUtil.h"
#include "game/progression/modes/RankMgr.h"

namespace PvpRequestUrl {

void GetPvpUserList(std::function<void(const CommonRankData&, PvpMode)> callback, PvpMode mode) {
  RankMgr::GetRanks(RankMgr::GetRankMode(mode), [mode, callback = std::move(callback)](const auto& board, RankMode) {
    if (callback) callback(board, mode);
  });
}

// The raw reply holds the user's id, and stays out of the log.
void SetRanks(float score, PvpMode mode) {
  RankMgr::SetRanks(RankMgr::GetRankMode(mode), score, 0, {}, [](float stored, float extra, const auto&, RankMode) {
    DebugUtil::Log("s1___{0}", stored);
    DebugUtil::Log("s2___{0}", extra);
  });
}

}  // namespace PvpRequestUrl
