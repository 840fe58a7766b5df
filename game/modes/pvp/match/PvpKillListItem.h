#pragma once

#include "game/combat/HitPos.h"
#include "game/progression/modes/PvpCamp.h"

struct Player;

namespace ui {
class Label;
}

// A line of a team match's kill feed: who, with which rifle, whom, and whether in the head.
struct PvpKillListItem {
  const Player& killer;
  const Player& victim;
  PvpCamp killersCamp;
  HitPos hitPos;
  bool involvesSelf;  // the one of the two who is on the player's side is the player

  // `line` is the component of the same name.
  void Show(ui::Label& line) const;
};
