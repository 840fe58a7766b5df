#pragma once

// The stats of a weapon, or what a part adds to them.
struct WeaponProperty {
  float clipSize = 0;
  float damage = 0;
  float range = 0;
  float reloadTime = 0;  // seconds
  float stability = 0;
  float zoomLevels = 0;
};
