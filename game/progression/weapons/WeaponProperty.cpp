/*
 * Adds one set of weapon stats to another, field by field, and logs a set; both bodies list the
 * fields by hand, so a new stat must be entered in each.
 */
#include "game/progression/weapons/WeaponProperty.h"

#include "game/core/DebugUtil.h"

WeaponProperty& WeaponProperty::operator+=(const WeaponProperty& added) {
  clipSize += added.clipSize;
  damage += added.damage;
  range += added.range;
  reloadTime += added.reloadTime;
  stability += added.stability;
  zoomLevels += added.zoomLevels;
  return *this;
}

void WeaponProperty::DebugInfo() const {
  DebugUtil::LogError("弹匣:{0} ,伤害:{1} ,范围:{2} ,装填时间:{3} ,稳定性:{4}, 缩放:{5}", clipSize, damage, range,
                      reloadTime, stability, zoomLevels);
}
