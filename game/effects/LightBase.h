#pragma once

#include "engine/render/Light.h"
#include "game/effects/LightMgr.h"

// The base of lights that are tuned for each scene. It sits beside an engine `Light`.
class LightBase : public Component {
 public:
  void UpdateParams(Color color, float intensity);

 protected:
  // The engine light, which is added if there is none.
  Light& OwnLight();
  // Keeps the authored values in a scene for which `LightMgr` has none.
  void TakeSceneParams(LightMgr::LightType type);
};
