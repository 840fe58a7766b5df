/*
 * Keeps the progress of the upgrade lesson in tip counters held by VariousTimesManager, with no
 * state of its own. The queries compare counters, and the other functions record a step.
 */
#include "game/arsenal/parts/UpgradeLesson.h"

#include "game/progression/VariousTimesManager.h"

namespace {

constexpr char kLedToPartsTip[] = "tip026";
constexpr char kGift[] = "freeUpgrade";

int TimesCounted(const char* tip) { return VariousTimesManager::Instance().GetGameTipTimes(tip); }

}  // namespace

namespace UpgradeLesson {

// Exactly one count is required: at 0 the lesson has not begun, and at 2 it no longer runs.
bool IsRunning() { return TimesCounted(kFallsShortTip) == 1 && IsUnfinished(); }

bool IsUnfinished() { return TimesCounted(kReadyTip) == 0; }

void Finish() {
  if (IsUnfinished()) VariousTimesManager::Instance().SetGameTipTimes(kReadyTip);
}

bool HasGift() { return IsRunning() && TimesCounted(kGift) == 0; }

void TakeGift() { VariousTimesManager::Instance().SetGameTipTimes(kGift); }

void NoteLedToParts() {
  if (TimesCounted(kLedToPartsTip) == 0) VariousTimesManager::Instance().SetGameTipTimes(kLedToPartsTip);
}

}  // namespace UpgradeLesson
