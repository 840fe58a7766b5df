/*
 * Puts a second camera at the sniper's position while the component is enabled, and destroys its
 * object on disabling. Range and layers are copied from the sniper's camera, the field of view is
 * the default one.
 */
#include "game/results/NestBackdrop.h"

#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "game/player/cameras/CameraPlayer.h"

namespace {

constexpr float kBackdropPitch = 10;  // degrees down
// Halfway between the two depths, so that it sorts between those cameras.
constexpr float kBackdropDepth = (CameraDepth::kKill + CameraDepth::kCutScene) / 2;

}  // namespace

void NestBackdrop::OnEnable() {
  const Ref<CameraPlayer> sniper = CameraPlayer::Instance;
  if (!sniper || !sniper->camera) return;
  view = &Objects().Create("Backdrop");
  const SceneObject& eye = sniper->Object();
  // Only the heading is taken from the sniper; a steep aim would otherwise tilt the view.
  view->SetPose(eye.Position(), Quat::LookRotation(Flat(eye.Forward())) * Quat::Euler(kBackdropPitch, 0, 0));

  Camera& camera = view->Add<Camera>();
  camera.fieldOfView = ConstsHelper::FOVDefault;
  camera.farClipPlane = sniper->camera->farClipPlane;
  camera.cullingMask = sniper->camera->cullingMask;
  camera.depth = kBackdropDepth;
}

void NestBackdrop::OnDisable() { Destroy(view); }
