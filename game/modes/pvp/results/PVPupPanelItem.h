#pragma once

#include "game/progression/modes/PvpMode.h"
#include "game/ui/records/ActionItemBase.h"

// The argument of PVPupPanel and PVPScorePanel: a score, and what a match has made of it.
struct PVPupPanelItem : ActionItemBase {
  bool isPvpOver = false;  // else the lobby only asks how things stand
  PvpMode mode = PvpMode::Solo;
  int oldScore = 0;
  int newScore = 0;  // never below 0, whatever `addScore` says
  int addScore = 0;
};
