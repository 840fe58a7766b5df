/*
 * Adds the current mode's buff to damageRadius: 10 with a buff of 2 gives 12.
 */
#include "game/effects/rockets/MissileParam.h"

#include "game/core/GameMode.h"

float MissileParam::GetRealDmgRadius() const {
  return damageRadius + CurrentMode().Buff(FightAdditionType::火箭筒伤害范围提升);
}
