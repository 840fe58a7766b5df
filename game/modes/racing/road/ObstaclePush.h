#pragma once

#include "engine/base/Math.h"

class Rigidbody;

// Throws an obstacle out of the car's way, by a blast of `strengthPerKilo` at `offset` from it. The offset's x is
// turned toward the car.
void PushObstacle(Rigidbody& obstacle, float strengthPerKilo, Vec3 offset, Vec3 carPosition);
