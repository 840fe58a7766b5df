#pragma once

#include "engine/base/Vector.h"

// Bullets pass through most of what a level brings along as scenery, and through what moves in the city, so it has no
// shape to meet. This gives one to all of it within that reach, on a layer of which only cameras take notice.
void ShapeSceneryAround(Vec3 place, float reach);

// For a picture of the dead: what they pushed or had with them hides them too. Bodies pass through these shapes, or
// they would be flung away.
void ShapeBelongingsAround(Vec3 place, float reach);
