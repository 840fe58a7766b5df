/*
 * Describes one blast for PropBomb to use: effect, hit type and the kind it counts as.
 */
#pragma once

#include "game/npc/props/PropBomb.h"

// A fire extinguisher.
class PropMHQ : public PropBomb {
 protected:
  Blast GetBlast() const override {
    return {.effectId = "175",
            .effectScale = 0.75f,
            .effectSeconds = 2,
            .hitType = HitType::MieHuoQi,
            .countsAs = ExtraPropType::灭火器};
  }
};
