#pragma once

#include "engine/base/Curve.h"
#include "engine/base/Math.h"

// The way of the bullet that the kill camera follows, from progress 0 at the muzzle to 1 in the victim.
//
// Only the line from the eye to the hit is known to be free, so the bullet joins it right after the muzzle and leaves
// it just before its goal. The first and the last part of the progress always cover the same few metres: a shot that
// was composed once looks the same at every range.
class BulletRoute {
 public:
  struct Points {
    Vec3 muzzle;
    Vec3 eye;
    Vec3 hit;
    Vec3 goal;  // at or near the hit
  };

  explicit BulletRoute(const Points& points);

  // Holds its ends outside 0 to 1.
  Vec3 At(float progress) const;
  float MetresLeft(float progress) const { return length - metres.Evaluate(progress); }
  Vec3 Direction() const { return direction; }
  // Forward is the direction, and right is level.
  Quat Axes() const { return Quat::LookRotation(direction); }

 private:
  Vec3 direction;
  Vec3 start;  // on the free line, abreast of the muzzle
  float length = 0;
  Vec3 muzzleAside;
  Vec3 goalAside;
  Curve metres;  // by progress
};
