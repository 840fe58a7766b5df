/*
 * Projects a point of the world through a camera and flips its y, which the projection counts from
 * the bottom edge; depth passes through unchanged.
 */
#include "game/npc/PositionMgr.h"

#include "engine/render/Camera.h"
#include "game/combat/IPlayer.h"

Vec3 PositionMgr::GetLocalPosHited(const Camera& camera, Vec3 point) {
  Vec3 onScreen = camera.WorldToScreenPoint(point);
  onScreen.y = static_cast<float>(camera.PixelHeight()) - onScreen.y;
  return onScreen;
}

Vec3 PositionMgr::GetLocalPosHited(Vec3 point) {
  const Camera* const eye = IPlayer::Current ? IPlayer::Current->Eye() : nullptr;
  return eye ? GetLocalPosHited(*eye, point) : Vec3::Zero;
}
