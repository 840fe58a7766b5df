#pragma once

// All that changes a weapon's damage in a mission. Bonuses are percentages, and multiply each other.
struct DamageFactors {
  float requiredRange = 0;  // a weapon of less range does less harm
  float card = 0;           // the card that was taken into the mission
  float armour = 0;
  float rocketSuit = 0;

  // From the cards of an agent run.
  float weaponCards = 0;
  float damageCards = 0;
  float fullHealthCards = 0;  // 0 unless the player is unhurt
  float rageCards = 0;        // for all the tenths of his health that he has lost

  float Apply(float damage, float range) const;
};
