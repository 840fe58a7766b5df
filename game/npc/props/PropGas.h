#pragma once

#include "game/npc/props/PropHazard.h"

// A gas tank: its cloud stays, and also kills those who walk into it later.
class PropGas : public PropHazard {
 public:
  float damageInterval = 0.5f;

  void OnFrame() override;
  void Trigger() override;

 private:
  float damageTimer = 0;

  DESCRIBE(PropGas, (PropHazard), damageInterval)
};
