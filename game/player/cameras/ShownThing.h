#pragma once

#include "engine/base/Shapes.h"

class SceneObject;

// A thing that a last picture shows.
namespace ShownThing {

// In the world, of what is drawn of it.
Bounds BoundsOf(const SceneObject& thing);
// The same, from corner to corner: what lies askew takes less room than its turned box. Not for every frame.
Bounds TightBoundsOf(const SceneObject& thing);

// As under people: not every street has sun. `middle` and `size` are those of the thing on the ground, for `holder`,
// to which the shadow is added.
void AddSoftShadow(SceneObject& holder, Vec3 middle, Vec3 size);

// Begins the tweens of its parts: it may roll in, fall over or hop away before one's eyes.
void SetGoing(const SceneObject& thing);
// Whether it comes from elsewhere or goes there: a soft shadow would lie there without it.
bool Travels(const SceneObject& thing);

}  // namespace ShownThing
