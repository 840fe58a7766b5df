#pragma once

struct MissionEntity;

// The look at the player's weapon before a main or boss mission starts. Armour never stops a start.
namespace WeaponCheck {

// Whether the weapon doesn't fit. The player is then in the gun list, if upgrades will do, or else before a warning;
// from both he can start the mission all the same, without another check.
bool HoldsUp(const MissionEntity& mission);

}  // namespace WeaponCheck
