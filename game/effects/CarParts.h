#pragma once

#include "engine/base/Math.h"

class SceneObject;

// What a car loses as it blows up: doors, bonnet, a bumper, and two of its own wheels. `speed` is the car's.
void ThrowCarParts(const SceneObject& car, Vec3 speed);
