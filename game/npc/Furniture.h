#pragma once

#include <span>

#include "engine/base/Vector.h"

// Bullets meet the city's walls and ground, and pass through the gaps of what a level puts up. Call this before
// somebody falls there: all that is seen near the place, from a handrail to a table, gets the shape of its triangles,
// which nothing but the dead can touch.
void GiveShapeToFurniture(Vec3 place);

// Chairs and the like which are in somebody's way come to lie on their sides a little farther away: nobody's leg goes
// through a seat. `taken` are points of all who lie or will lie there, and of what else must stay free. They rather
// come to lie beyond, seen from `eye`. It happens at once, so call this when one doesn't see it. Says whether anything
// was.
bool KnockOverFurniture(std::span<const Vec3> taken, Vec3 eye);
