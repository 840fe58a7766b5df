#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Color.h"
#include "engine/scene/TSingleton.h"

// The lights that each scene adds to its sun and sky: for people and props, for the gun, and for the player's body.
class LightMgr : public TSingleton<LightMgr> {
 public:
  enum class LightType { Ambient, Weapon, FPlayer };

  struct LightParam {
    std::string sceneName;
    float intensity = 1;
    Color color{1, 1, 1, 1};

    DESCRIBE(LightParam, (), sceneName, intensity, color)
  };

  std::vector<LightParam> lightParamsAmbient;
  std::vector<LightParam> lightParamsWeapon;
  std::vector<LightParam> lightParamsFPlayer;

  // Null for a scene that has none.
  const LightParam* GetLightParam(LightType type, std::string_view sceneName) const;

 private:
  const std::vector<LightParam>& ListOf(LightType type) const;

  DESCRIBE(LightMgr, (Component), lightParamsAmbient, lightParamsWeapon, lightParamsFPlayer)
};
