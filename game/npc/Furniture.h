#pragma once

#include "engine/base/Vector.h"

// Bullets meet the city's walls and ground, and pass through the gaps of what a level puts up. Call this before
// somebody falls there: all that is seen near the place, from a handrail to a table, gets the shape of its triangles,
// which nothing but the dead can touch.
void GiveShapeToFurniture(Vec3 place);
