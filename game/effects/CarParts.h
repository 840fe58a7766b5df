#pragma once

#include "engine/base/Math.h"

class SceneObject;

// What a car loses as it blows up: doors, bonnet, a bumper, and two of its own wheels. `speed` is the car's. One that
// has burnt out before has lost its paint, too.
void ThrowCarParts(const SceneObject& car, Vec3 speed, bool isBurntOut = false);
