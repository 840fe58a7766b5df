/*
 * Sets the three test switches together from one stored value.
 */
#include "game/core/TestNeed.h"

#include "game/sdk/UPlayerUtils.h"

namespace {

constexpr std::string_view kUnlockKey = "TestUnlockAllLevel";

}  // namespace

void TestNeed::OnCreate() {
  // Where `kCanUnlock` is false this always runs and clears what the content has set; elsewhere it
  // runs for a stored 1, and otherwise leaves the content's values alone.
  if (!kCanUnlock || TestUnlockAllLevel()) SetUnlocked(kCanUnlock);
}

void TestNeed::SetUnlocked(bool unlocked) { testLevel = checkLevel = noGuid = kCanUnlock && unlocked; }

bool TestNeed::TestUnlockAllLevel() { return kCanUnlock && UPlayerUtils::GetInt(kUnlockKey) == 1; }

void TestNeed::SetTestUnlockAllLevel(bool on) { UPlayerUtils::Save(kUnlockKey, on ? 1 : 0); }
