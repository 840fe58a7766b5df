/*
 * Copies the pose of the current point of view to its own object once per `interval`, and stays
 * put in between.
 */
#include "game/player/AudioListenerController.h"

#include "engine/base/Clock.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/CameraBase.h"

namespace {

// Null outside missions.
const SceneObject* PointOfView() {
  if (const CameraBase* const standIn = CameraBase::LiveStandIn()) return &standIn->Object();
  const Ref<PlayerController> player = PlayerController::Instance;
  if (!player) return nullptr;
  return player->playerCamera ? &player->playerCamera->Object() : &player->Object();
}

}  // namespace

void AudioListenerController::OnLateFrame() {
  timer += Time().Delta();
  if (timer < interval) return;
  // Cleared even if there is no view: the next try comes a full interval later.
  timer = 0;
  if (const SceneObject* const view = PointOfView()) Object().SetPose(view->Position(), view->Rotation());
}
