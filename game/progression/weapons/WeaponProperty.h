#pragma once

// The stats of a weapon, or what a part adds to them.
struct WeaponProperty {
  float clipSize = 0;
  float damage = 0;
  float range = 0;       // a grade, compared with the mission's; not a distance
  float reloadTime = 0;  // seconds
  float stability = 0;
  float zoomLevels = 0;

  WeaponProperty& operator+=(const WeaponProperty& added);
  bool operator==(const WeaponProperty&) const = default;

  // What one hit deals in the running mission, with its penalty and the player's bonuses (see DamageFactors.h).
  float GetRealDamage() const;

  // Logs all six, as an error so that the line stands out.
  void DebugInfo() const;
};
