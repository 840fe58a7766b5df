#pragma once

#include "game/npc/IBehaviorAble.h"

// How people and vehicles alike arrive and turn.
namespace Steering {

bool IsWithin(const SceneObject& actor, Vec3 target, Nearness nearness, float distance);
// About the vertical only. `rotateSpeed` is the share of what is left of a smooth turn that a second takes.
void Face(SceneObject& actor, Vec3 target, Turning turning, float rotateSpeed);

}  // namespace Steering
