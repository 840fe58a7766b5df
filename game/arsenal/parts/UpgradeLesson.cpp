#include "game/arsenal/parts/UpgradeLesson.h"

#include "game/progression/VariousTimesManager.h"
#include "game/progression/campaign/MissionsManager.h"

namespace {

constexpr int kLevelBeforeLesson = 5;
constexpr char kLedToPartsTip[] = "tip026";

int TimesCounted(const char* tip) { return VariousTimesManager::Instance().GetGameTipTimes(tip); }

}  // namespace

namespace UpgradeLesson {

bool IsRunning() { return TimesCounted(kFallsShortTip) == 1 && IsUnfinished(); }

bool IsUnfinished() { return TimesCounted(kReadyTip) == 0; }

void Finish() {
  if (IsUnfinished()) VariousTimesManager::Instance().SetGameTipTimes(kReadyTip);
}

bool IsDue() {
  return MissionsManager::Instance().CheckMissionPass(1, kLevelBeforeLesson) && TimesCounted(kFallsShortTip) == 0 &&
         IsUnfinished();
}

void NoteLedToParts() {
  if (TimesCounted(kLedToPartsTip) == 0) VariousTimesManager::Instance().SetGameTipTimes(kLedToPartsTip);
}

}  // namespace UpgradeLesson
