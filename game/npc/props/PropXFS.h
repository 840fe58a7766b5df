/*
 * Adds flowing water and its sound to what PropAlert triggers.
 */
#pragma once

#include "game/npc/props/PropAlert.h"

// A hydrant.
class PropXFS : public PropAlert {
 public:
  void Trigger() override;
};
