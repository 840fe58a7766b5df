#pragma once

#include <vector>

#include "engine/base/Math.h"

class SceneObject;

// Where one can run from a danger, metre by metre: over firm and open ground, as straight away from it as there is
// room. Empty if he is hemmed in. One who sits can only get up forwards.
std::vector<Vec3> WayOut(const SceneObject& person, Vec3 danger, bool isSeated = false);

// Likewise to the nearest place where something that stands between them hides one who crouches.
std::vector<Vec3> WayToCover(const SceneObject& person, Vec3 danger);

// Likewise straight to one who lies there, as near as one kneels by him. Empty also if anything is in the way.
std::vector<Vec3> WayToFallen(const SceneObject& person, Vec3 fallen);
