/*
 * Setting off the winch also sets off its load, though not as the player's doing.
 */
#pragma once

#include "game/npc/props/PropDecorate.h"
#include "game/npc/props/PropDrop2.h"

// A winch: lets go of its load.
class PropDC : public PropDecorate {
 public:
  Ref<PropDrop2> propDrop;

  // The load is the danger, so without one there is none.
  const PropBase* Danger() const override { return propDrop.Get(); }
  void Trigger() override {
    PropDecorate::Trigger();
    if (propDrop) propDrop->OnHit(ByPlayer::No);
  }

  DESCRIBE(PropDC, (PropDecorate), propDrop)
};
