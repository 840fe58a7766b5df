#pragma once

#include "engine/base/Vector.h"

class Camera;

// Where a point of the world lies on the screen: pixels from the top left corner, and its depth.
namespace PositionMgr {

Vec3 GetLocalPosHited(const Camera& camera, Vec3 point);
// Through the player's camera; zero without a player.
Vec3 GetLocalPosHited(Vec3 point);

}  // namespace PositionMgr
