#pragma once

// The lesson that leads a new player from the gun list through his first upgrades into the mission. Its state is in the
// counters of two tips; with guides switched off none of these holds.
namespace UpgradeLesson {

inline constexpr char kFallsShortTip[] = "tip006";   // counted when the gun list shows it
inline constexpr char kReadyTip[] = "tip007";        // counted when a mission is started from the parts window
inline constexpr char kOlderWindowTip[] = "tip005";  // the older upgrade window's own

// Between the first two.
bool IsRunning();
// The first mission has not been started from the parts window: that one starts even without stamina.
bool IsUnfinished();
void Finish();
// The lesson's gift is one upgrade that would cost diamonds.
bool HasGift();
void TakeGift();
// A warning has sent the player to the parts: counted once.
void NoteLedToParts();

}  // namespace UpgradeLesson
