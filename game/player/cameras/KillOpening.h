#pragma once

#include "engine/base/Describe.h"
#include "engine/base/Math.h"

// How the last bullet's film begins: the camera goes past the rifle while it fires.
//
// Places are metres from the muzzle in the axes of the flight: right, up and ahead. Right is the side from which the
// ride films the bullet, so that it goes on the same way through the picture.
struct KillOpening {
  Vec3 from, to;          // the camera
  Vec3 lookFrom, lookTo;  // and what it looks at
  float fieldOfView = 42;
  float roll = 0;            // degrees at first
  bool endsWithCut = false;  // else it goes over into the ride

  DESCRIBE(KillOpening, (), from, to, lookFrom, lookTo, fieldOfView, roll, endsWithCut)
};
