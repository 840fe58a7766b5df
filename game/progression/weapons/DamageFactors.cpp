/*
 * Lowers the damage once if the range falls short, then applies each percentage: 100 with 20 and
 * 10 gives 132.
 */
#include "game/progression/weapons/DamageFactors.h"

#include "game/core/ConstsHelper.h"

float DamageFactors::Apply(float damage, float range) const {
  if (requiredRange > range) damage *= ConstsHelper::GunDamageRatio_Range;
  for (const float percent : {card, armour, rocketSuit, weaponCards, damageCards, fullHealthCards, rageCards}) {
    damage *= 1 + percent / 100;
  }
  return damage;
}
