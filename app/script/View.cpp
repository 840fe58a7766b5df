/*
 * Answers three separate questions about the view: which screen camera shows a layer, along which
 * ray a shot would leave, and how many degrees lie between two directions.
 */
#include "app/script/View.h"

#include "engine/render/Camera.h"
#include "engine/render/RenderWorld.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/SightCtrl.h"

namespace {

Vec2 Bearing(Vec3 direction) {
  return {Degrees(std::atan2(direction.x, direction.z)), Degrees(std::atan2(direction.y, Length(Flat(direction))))};
}

}  // namespace

Ref<Camera> CameraThatSees(int layer) {
  Camera* first = nullptr;
  for (Camera* const camera : Rendering().Cameras()) {
    const bool sees = !camera->targetTexture && !camera->orthographic && camera->cullingMask.Has(layer);
    // The strict comparison keeps the earlier camera when two have the same depth.
    if (sees && (!first || camera->depth < first->depth)) first = camera;
  }
  return first;
}

Vec3 LineOfFire(const Camera& camera) {
  const Ref<PlayerController> player = PlayerController::Instance;
  const bool hasSight = player && player->sightCtrl && player->playerCamera.Get() == &camera;
  const Vec2 offset = hasSight ? player->sightCtrl->GetShootOffset() : Vec2();
  return camera.ScreenPointToRay(camera.ScreenCenter() + offset).direction;
}

Vec2 TurnBetween(Vec3 from, Vec3 to) {
  // DeltaAngle goes the shorter way round, so from 170 to -170 degrees is 20 and not -340. Pitch
  // stays within 90 either way, so a plain difference will do.
  return {DeltaAngle(Bearing(from).x, Bearing(to).x), Bearing(to).y - Bearing(from).y};
}
