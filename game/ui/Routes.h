#pragma once

#include "engine/base/Enum.h"

// The ways between the screens of the menus: each screen tells from these where it returns to.

NAMED_ENUM(TiaoZhuanType, None, ChooseToBuyGun, ChooseToUpgradeGun, WeaponToUpgrade, UpgradeToWeapon, HomeToUpgrade,
           HomeToWeapon, FailToUpgrade, FailFreeToUpgradeClip, ArsenalToWeapon, PVPToWeapon, EquipmentToWeapon,
           EquipmentToUpgrade, HomeToSugar, SupplyToSugar, WuqiToSugar, JackpotToWeapon, ChooseToShowGun, GameToBuyGun);

NAMED_ENUM(AresPanelTiaozhuan, Home, Activity, Equipment);

NAMED_ENUM(ToEquimentPanel, None, Home, PVP, Activity, Choose);

// The board that the leaderboard screen shows.
NAMED_ENUM(RankMode, NONE, PVP_Solo, PVP_Multi, AGENT_Normal, Racing_Loop);

// The tab of the campaign map.
NAMED_ENUM(SelectType, Main = 1, Special, Boss, Stuff, Side, Exmission);
