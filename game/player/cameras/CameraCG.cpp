#include "game/player/cameras/CameraCG.h"

#include "engine/audio/AudioListener.h"
#include "engine/render/Light.h"
#include "engine/scene/SceneObject.h"
#include "game/core/Layers.h"

namespace {

constexpr float kFilmNearPlane = 0.1f;
constexpr float kFilmFarPlane = 10000;
constexpr float kFillIntensity = 0.3f;  // on top of sun and sky

}  // namespace

void CameraCG::OnCreate() {
  CameraBase::OnCreate();
  SetCameraDepth(CameraDepth::kCutScene);
  SetClippingPanels(kFilmNearPlane, kFilmFarPlane);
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
