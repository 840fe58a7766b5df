/*
 * Tells from the stored map time whether the gift is due, and how long it still takes.
 */
#include "game/menus/map/ChapterReward.h"

#include <algorithm>

#include "game/core/GameManager.h"
#include "game/core/TimeMgr.h"
#include "game/ui/pieces/Countdown.h"

namespace {

TimeSpan ChapterRewardWait() {
  // A time already past becomes zero, which IsDue compares with.
  return std::max(TimeMgr::Instance().Until(GameManager::Instance().MapAdsTime()), TimeSpan());
}

}  // namespace

bool ChapterReward::IsDue() { return ChapterRewardWait() == TimeSpan(); }

std::string ChapterReward::TimeLeft() { return Countdown::TextOf(ChapterRewardWait()); }
