#pragma once

#include <functional>
#include <string>

#include "game/progression/campaign/Requirements.h"

struct MissionEntity;

// Why the player is warned before a level.
enum class GunCheckType {
  None,
  LaterChapter,   // the weapon belongs to a chapter that he has not reached
  OutOfReach,     // no upgrades will let it meet a requirement
  NeedsUpgrades,  // they will
  OtherClass,     // another class of weapon is recommended
};

// Argument of the buy confirmation and of the warning before a level; the window manager keeps it.
struct TipItem {
  std::string info;      // the price, with its currency
  std::string itemInfo;  // the name of what is bought
  const MissionEntity* entity = nullptr;
  std::function<void()> yesAction;
  std::function<void()> noAction;
  RequirementChecks gunCheck{};     // what the weapon meets now
  RequirementChecks maxgunCheck{};  // and what it would, fully upgraded
  GunCheckType gunCheckType = GunCheckType::None;
  std::string classify;  // the recommended names of WeaponClassify, joined by "|"
  bool isBoss = false;
};
