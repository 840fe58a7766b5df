#pragma once

#include "engine/base/Color.h"
#include "engine/base/Shapes.h"
#include "engine/physics/PhysicsWorld.h"

// What a bullet has struck, as far as one sees it by what flies up.
struct Struck {
  enum class Stuff { Stone, Earth, Wood, Metal, Glass };

  Stuff stuff = Stuff::Stone;
  Color dust{0.75f, 0.72f, 0.68f, 1};

  static Struck At(const RayHit& hit, const Ray& shot);
};
