#pragma once

#include "engine/base/Enum.h"

// The sounds of windows.
NAMED_ENUM(UISound, Click, Cancel, ChangeLevel, GunUp, ChangeRegion, GunEquiped, Win, Fail, Set, Alert, MissionStart,
           Slider, CountDown, PvpStart, RankUp, Reward, Boss, CardTurn, CardBlue, CardPurple, CardGold, SpinLoop,
           SpinStop, BoxOpen, LuckDraw, LuckDrawBg, JackpotReward, ClickWarning, LockSound, SelectAgentCard,
           CardColseSound, SelectAmrorSound, RacingPauseCountDown, RacingUICountDown, TurnChapter, TurnLevel,
           ChangeMonitor, PlayerLevelUp, GetGun, GetRole);
