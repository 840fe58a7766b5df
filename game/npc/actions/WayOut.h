#pragma once

#include <vector>

#include "engine/base/Math.h"

class SceneObject;

// Where one can run from a danger, metre by metre: over firm and open ground, as straight away from it as there is
// room. Empty if he is hemmed in.
std::vector<Vec3> WayOut(Vec3 from, Vec3 danger);

// Likewise for one who sits, and can only get up forwards.
std::vector<Vec3> WayOutOfSeat(const SceneObject& person);

// One step to the side, for who sits with a table before him.
std::vector<Vec3> WayBesideSeat(const SceneObject& person, Vec3 danger);

// Likewise to where a corner, or a thing as high as he is, takes him out of sight of `eye`, and a little farther. Empty
// if there is no such place.
std::vector<Vec3> WayOutOfSight(Vec3 from, Vec3 danger, Vec3 eye);

// Likewise to the nearest place where something that stands between them hides one who crouches.
std::vector<Vec3> WayToCover(Vec3 from, Vec3 danger);

// Likewise straight to one who lies there, as near as one kneels by him. Empty also if anything is in the way.
std::vector<Vec3> WayToFallen(Vec3 from, Vec3 fallen);
