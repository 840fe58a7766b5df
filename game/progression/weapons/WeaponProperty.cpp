#include "game/progression/weapons/WeaponProperty.h"

WeaponProperty& WeaponProperty::operator+=(const WeaponProperty& added) {
  clipSize += added.clipSize;
  damage += added.damage;
  range += added.range;
  reloadTime += added.reloadTime;
  stability += added.stability;
  zoomLevels += added.zoomLevels;
  return *this;
}
