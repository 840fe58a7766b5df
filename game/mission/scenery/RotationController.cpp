#include "game/mission/scenery/RotationController.h"

#include "engine/base/Clock.h"
#include "engine/scene/SceneObject.h"

void RotationController::OnFrame() {
  const Vec3 turn = Vec3{speedX, speedY, speedZ} * Time().Delta();
  Object().SetLocalRotation(Normalize(Object().LocalRotation() * Quat::Euler(turn.x, turn.y, turn.z)));
}
