/*
 * Films a cut-scene in two layers: this camera draws the place, which the lens effect blurs, and a
 * child camera draws the cast over it. OnStart sets up the second layer, and Film keeps both at
 * the same zoom.
 */
#include "game/player/cameras/CameraCG.h"

#include "engine/audio/AudioListener.h"
#include "engine/render/Light.h"
#include "engine/scene/SceneObject.h"
#include "game/core/GameManager.h"
#include "game/core/Layers.h"
#include "game/effects/PostEffect_Bokeh.h"

namespace {

constexpr float kFilmNearPlane = 0.1f;
constexpr float kFilmFarPlane = 10000;
constexpr float kCastOrder = 0.5f;     // after the place
constexpr float kKeyIntensity = 0.4f;  // on top of sun and sky
constexpr Vec3 kKeyAngles{35, 40, 0};  // from the upper left

}  // namespace

void CameraCG::OnCreate() {
  CameraBase::OnCreate();
  SetCameraDepth(CameraDepth::kCutScene);
  SetClippingPanels(kFilmNearPlane, kFilmFarPlane);
}

void CameraCG::Film(float fieldOfView, float defocus) {
  SetFieldOfView(fieldOfView);
  if (castCamera) castCamera->fieldOfView = fieldOfView;
  if (lens) lens->defocus = defocus;
}

void CameraCG::OnStart() {
  if (auto* const listener = Object().Find<AudioListener>()) listener->SetEnabled(false);

  Light* light = Object().FindBelow<Light>();
  if (!light) {
    light = &Object().AddChild("light").Add<Light>();
    light->intensity = kKeyIntensity;
    light->Object().SetLocalAngles(kKeyAngles);
  }
  // A light that was found keeps its strength and angles; only its layers are replaced.
  light->cullingMask = LayerMask::Of({Layer_CG});

  // At low quality this camera goes on drawing the cast itself. The two members stay null, which
  // Film allows for.
  if (!camera || GameManager::Instance().PictureQuality() == PictureQualityType::Low) return;
  const LayerMask cast = LayerMask::Of({Layer_CG});
  camera->cullingMask = camera->cullingMask & ~cast;
  lens = &Object().Add<PostEffect_Bokeh>();
  castCamera = &Object().AddChild("Cast").Add<Camera>();
  castCamera->cullingMask = cast;
  // Clearing would wipe out the place that has just been drawn.
  castCamera->clear = CameraClear::Nothing;
  castCamera->depth = camera->depth + kCastOrder;
  castCamera->nearClipPlane = camera->nearClipPlane;
  castCamera->farClipPlane = camera->farClipPlane;
  castCamera->fieldOfView = camera->fieldOfView;
}
