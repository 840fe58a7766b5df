#include "game/npc/PositionMgr.h"

#include "engine/render/Camera.h"
#include "game/player/PlayerController.h"

Vec3 PositionMgr::GetLocalPosHited(const Camera& camera, Vec3 point) {
  Vec3 onScreen = camera.WorldToScreenPoint(point);
  onScreen.y = static_cast<float>(camera.PixelHeight()) - onScreen.y;
  return onScreen;
}

Vec3 PositionMgr::GetLocalPosHited(Vec3 point) {
  const Ref<PlayerController> player = PlayerController::Instance;
  return player && player->playerCamera ? GetLocalPosHited(*player->playerCamera, point) : Vec3::Zero;
}
