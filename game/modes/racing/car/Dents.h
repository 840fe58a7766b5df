#pragma once

#include "engine/base/Math.h"

class Mesh;

// What blows do to the sheet metal of a car. The caller gives it a mesh of its own, which has no bones.
namespace Dents {

struct Blow {
  Vec3 point;
  float force = 0;  // up to 1
};

// Folds the metal in towards the middle of the car, with sharp edges, scratches and soot. Around that it stays as it
// was.
void Beat(Mesh& body, const Blow& blow);

}  // namespace Dents
