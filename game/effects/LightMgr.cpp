/*
 * Searches one of three lists for a scene's name, and the first match wins. The result points into
 * that list, so it holds only until the list changes.
 */
#include "game/effects/LightMgr.h"

#include <algorithm>

const LightMgr::LightParam* LightMgr::GetLightParam(LightType type, std::string_view sceneName) const {
  const std::vector<LightParam>& list = ListOf(type);
  const auto found = std::ranges::find(list, sceneName, &LightParam::sceneName);
  return found == list.end() ? nullptr : &*found;
}

const std::vector<LightMgr::LightParam>& LightMgr::ListOf(LightType type) const {
  if (type == LightType::Ambient) return lightParamsAmbient;
  return type == LightType::Weapon ? lightParamsWeapon : lightParamsFPlayer;
}
