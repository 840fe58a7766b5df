/*
 * Adds up the road's directions into a line of places and bends points along it. Follow lays the
 * line and then calls Shown itself, so the ways and middles must all be filled before its last
 * step. Around relies on Shown for whole boxes.
 */
#include "engine/render/Bend.h"

#include <cmath>

void Bend::Follow(Vec3 newEye, float start, const Ways& along) {
  eye = newEye;
  const float share = (eye.z - start) / kStep;
  atEye = {Lerp(along[0].heading, along[1].heading, share), Lerp(along[0].slope, along[1].slope, share),
           Lerp(along[0].lean, along[1].lean, share)};

  Vec3 middle;
  for (int i = 0; i < kPlaces; ++i) {
    const float heading = along[i].heading - atEye.heading;
    const Vec3 way{std::sin(heading), along[i].slope, std::cos(heading)};
    // Half the sum of both directions is their mean over the step. Shown integrates the same way,
    // so its pieces join.
    if (i > 0) middle = middle + (road.ways[i - 1].Xyz() + way) * (kStep / 2);
    road.middles[i] = {middle.x, middle.y, middle.z, along[i].lean};
    road.ways[i] = {way.x, way.y, way.z, start - eye.z};
  }
  // Moves the whole line so that the eye is shown where it really is.
  const Vec3 shift = eye - Shown(eye);
  for (Vec4& place : road.middles) place = place + Vec4{shift.x, shift.y, shift.z, 0};
}

// As `AlongRoad` in View.glsl does it.
Vec3 Bend::Shown(Vec3 point) const {
  constexpr float kVerge = 14;  // metres from the road's middle: what lies farther out doesn't lean
  constexpr float kMostOfBend = 0.97f;
  const float ahead = point.z - eye.z - road.ways[0].w;
  // The last pair begins at place 7, and beyond it the same change carries on. 120 metres ahead is
  // place 2 with 20 metres left.
  const int place = static_cast<int>(Clamp(ahead / kStep, 0, kPlaces - 2));
  const float metres = ahead - static_cast<float>(place) * kStep;
  const float share = metres / kStep;
  const Vec3 from = road.ways[place].Xyz();
  const Vec3 change = road.ways[place + 1].Xyz() - from;
  const Vec3 way = from + change * share;
  const float lean = Lerp(road.middles[place].w, road.middles[place + 1].w, share);
  const Vec3 middle = road.middles[place].Xyz() + (from + change * (share / 2)) * metres;
  const float bend = (change.x * way.z - change.z * way.x) / (kStep * kMostOfBend);
  // Inside a curve, points beyond its centre would fold over, so they stop at about 97% of its
  // radius. A straight road has a bend of 0 and never gets to the division.
  const float aside = point.x * bend > 1 ? 1 / bend : point.x;
  return eye + middle + Vec3{way.z * aside, point.y - eye.y + lean * Clamp(point.x, -kVerge, kVerge), -way.x * aside};
}

Bounds Bend::Around(const Bounds& thing) const {
  Bounds shown;
  const float height = thing.max.y - thing.min.y;
  // The middle is tried too, since a bent thing can bulge out between its ends.
  for (const float z : {thing.min.z, thing.Center().z, thing.max.z}) {
    for (const float x : {thing.min.x, thing.max.x}) {
      const Vec3 corner = Shown({x, thing.min.y, z});
      shown.Include(Bounds{corner, corner + Vec3::Up * height});
    }
  }
  return shown;
}
