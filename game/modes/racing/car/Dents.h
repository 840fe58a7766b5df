#pragma once

#include "engine/base/Math.h"

class Mesh;

// What blows do to the sheet metal of a car. The caller gives it a mesh of its own.
namespace Dents {

struct Blow {
  Vec3 point;
  float force = 0;  // up to 1
};

// Pushes the metal towards the middle of the car.
void Beat(Mesh& body, const Blow& blow);

}  // namespace Dents
