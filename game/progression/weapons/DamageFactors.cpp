#include "game/progression/weapons/DamageFactors.h"

namespace {

constexpr float kBeyondRange = 0.8f;

}  // namespace

float DamageFactors::Apply(float damage, float range) const {
  if (requiredRange > range) damage *= kBeyondRange;
  for (const float percent : {card, armour, rocketSuit, weaponCards, damageCards, fullHealthCards, rageCards}) {
    damage *= 1 + percent / 100;
  }
  return damage;
}
