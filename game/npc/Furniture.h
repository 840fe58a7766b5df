#pragma once

#include "engine/base/Vector.h"

// What a level puts up is only seen, so that bullets pass through its gaps. Call this before somebody falls there: all
// that stands near the place gets the shape of its triangles, which nothing but the dead can touch.
void GiveShapeToFurniture(Vec3 place);
