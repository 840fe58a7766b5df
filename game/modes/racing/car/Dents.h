#pragma once

#include "engine/base/Math.h"

class Mesh;

// What blows do to the sheet metal of a car. The caller gives it a mesh of its own.
namespace Dents {

// Pushes in what lies around that point, towards the middle of the car.
void Beat(Mesh& body, Vec3 point);

}  // namespace Dents
