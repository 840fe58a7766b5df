#pragma once

// What the classic windows of a lost main mission suggest to a player whose weapon falls short.
namespace UpgradeAdvice {

enum class FreeClip { Withhold, Offer };

// While a free level of the clip is still due nothing else is suggested. After that a tip points to the upgrades: once
// a mission, and only in the first chapter.
void Give(FreeClip freeClip);

}  // namespace UpgradeAdvice
