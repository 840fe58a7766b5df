#pragma once

#include <array>

#include "app/script/testing/ReposeMarks.h"
#include "engine/base/Vector.h"

class NpcController;

// What looks wrong about a fall, in numbers by which a machine finds the worst of many. The seconds are those of its
// film.
struct FallMarks {
  float onHead = 0;    // seconds upside down
  float sitting = 0;   // seconds upright on the ground
  float tangled = 0;   // seconds in which something of him was in another person
  float speed = 0;     // of his head or hips, in metres a second, when last looked at
  ReposeMarks repose;  // likewise

  void Look(const NpcController& person, float seconds);

 private:
  std::array<Vec3, 2> places{};
};
