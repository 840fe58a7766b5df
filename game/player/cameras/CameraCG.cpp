#include "game/player/cameras/CameraCG.h"

#include "engine/audio/AudioListener.h"
#include "engine/render/Light.h"
#include "engine/scene/SceneObject.h"
#include "game/core/Layers.h"

namespace {

constexpr float kNearPlane = 0.1f;
constexpr float kFarPlane = 10000;
constexpr float kFillIntensity = 0.3f;  // on top of sun and sky

}  // namespace

void CameraCG::OnCreate() {
  CameraBase::OnCreate();
  SetCameraDepth(CameraDepth::kCutScene);
  SetClippingPanels(kNearPlane, kFarPlane);
}

void CameraCG::OnStart() {
  if (auto* const listener = Object().Find<AudioListener>()) listener->SetEnabled(false);

  Light* light = Object().FindBelow<Light>();
  if (!light) {
    light = &Object().AddChild("light").Add<Light>();
    light->intensity = kFillIntensity;
  }
  light->cullingMask = LayerMask::Of({Layer_CG});
}
