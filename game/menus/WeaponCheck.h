#pragma once

#include <optional>

#include "game/progression/weapons/UpgradeAdvisor.h"

// The look at the player's weapon before a main or boss mission starts. Armour never stops a start.
namespace WeaponCheck {

bool Suffices(const MissionEntity& mission);
// Whether the weapon doesn't suffice. If the player can afford all upgrades that it needs, the workbench makes them and
// then starts the mission. Else he is in the gun list, if upgrades will do, or before a warning; from both he can start
// the mission all the same, without another check.
bool HoldsUp(const MissionEntity& mission);
// Those upgrades. None if the weapon will do, and as long as he hasn't learnt to buy one by himself.
std::optional<UpgradePlan> AffordableUpgrades(const MissionEntity& mission);
// The gun list, from which that mission can be started.
void OpenGunList(const MissionEntity& mission);

}  // namespace WeaponCheck
