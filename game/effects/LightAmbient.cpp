/*
 * Sets up a light for chosen layers, and swaps its colour and intensity whenever night vision is
 * switched.
 */
#include "game/effects/LightAmbient.h"

#include "game/core/Layers.h"
#include "game/core/notifications/NightVision.h"

namespace {

constexpr float kNightVisionIntensity = 3.5f;

}  // namespace

void LightAmbient::OnCreate() {
  if (!selfParam) TakeSceneParams(LightMgr::LightType::Ambient);
  Light& light = OwnLight();
  light.cullingMask = LayerMask::Of({Layer_Npc, Layer_Prop, Layer_Vehicle, Layer_Dead, Layer_Display, Layer_NpcEquip});
  // Read after the scene's values are in, so that the end of night vision brings those back and
  // not the authored ones.
  defaultColor = light.color;
  defaultIntensity = light.intensity;
  EngineNotifications::NightVision.Add(this, &LightAmbient::NightVisionCallback);
}

void LightAmbient::NightVisionCallback(bool open) {
  UpdateParams(open ? Color::White : defaultColor, open ? kNightVisionIntensity : defaultIntensity);
}
