#pragma once

#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

class Camera;

// How a scripted player reads the view of a mission.

// The first that shows that layer on the screen; absent when none does.
Ref<Camera> CameraThatSees(int layer);
// Where a shot would go: through the screen's centre, or through the reticle's mark for distance and wind.
Vec3 LineOfFire(const Camera& camera);
// Degrees to the right and up, from one direction to the other.
Vec2 TurnBetween(Vec3 from, Vec3 to);
