#pragma once

#include "game/npc/props/PropHazard.h"

// A fuse box: one discharge.
class PropElectric : public PropHazard {
 public:
  void Trigger() override;
};
