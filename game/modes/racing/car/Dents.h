#pragma once

#include "engine/base/Math.h"

class Mesh;

// What blows do to the sheet metal of a car. The caller gives it a mesh of its own.
namespace Dents {

// Pushes in what lies around that point, towards the middle of the car.
void Beat(Mesh& body, Vec3 point);
// The back bumper comes off its bolts on one side: -1, left, or 1.
void LoosenBumper(Mesh& body, float side);

}  // namespace Dents
