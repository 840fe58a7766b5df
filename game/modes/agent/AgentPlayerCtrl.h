#pragma once

#include "game/player/PlayerController.h"

// The player of an agent run. He can be healed and shielded, and `AgentMgr` carries both from fight to fight.
class AgentPlayerCtrl : public PlayerController {
 public:
  void AddHp(float hp);
  void AddHpAll() { AddHp(maxHp); }
  void AddCurShield(float shield);
  void AddMaxShield(float shield);
};
