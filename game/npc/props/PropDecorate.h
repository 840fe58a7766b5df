#pragma once

#include "game/npc/props/PropBase.h"

// Counts as set off, and gives no sign of itself before.
class PropDecorate : public PropBase {
 protected:
  bool Pulses() const override { return false; }
};
