#pragma once

#include "game/npc/props/PropBase.h"

// Counts as set off, and gives no sign of itself before. A small thing that breaks flies apart.
class PropDecorate : public PropBase {
 public:
  void Trigger() override;

 protected:
  bool Pulses() const override { return false; }
};
