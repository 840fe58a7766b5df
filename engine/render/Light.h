#pragma once

#include "engine/base/Enum.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/LayerMask.h"

NAMED_ENUM(LightKind, Directional, Point);

// Light on top of the sun and sky of the `Atmosphere`, for some layers only; it casts no shadows. A directional one
// shines along its object's forward axis. A thing takes the four lights that matter most to it.
class Light : public Component {
 public:
  LightKind kind = LightKind::Directional;
  Color color{1, 1, 1, 1};
  float intensity = 1;
  float range = 10;  // of a point light: where it has faded to nothing
  LayerMask cullingMask = LayerMask::All();

  void OnEnable() override;
  void OnDisable() override;

  DESCRIBE(Light, (Component), kind, color, intensity, range, cullingMask)
};
