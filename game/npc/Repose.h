#pragma once

#include <span>

#include "engine/base/Math.h"
#include "game/npc/Support.h"

// A way to lie dead.
//
// Directions: z from his feet to his head on the ground, or to what holds him; y up; x to his left as he lies on his
// back. On the ground he lies open to -x, from where his head is on the left.
// What points far down rests on the ground. Elbows and knees are never quite straight: their bend tells how the limb is
// turned.
struct Repose {
  struct Limb {
    Vec3 upper;
    Vec3 lower;
  };
  struct Trunk {
    Vec3 along;  // up the body
    Vec3 front;
  };

  Held held;
  float before;  // metres from his hips to what holds him
  float hips;    // metres over the ground or the water, or over the top of a rail
  Trunk lap;
  Trunk chest;
  Trunk head;
  Limb leftArm;
  Limb rightArm;
  Limb leftLeg;
  Limb rightLeg;

  static std::span<const Repose> All();
  Repose Mirrored() const;
};
