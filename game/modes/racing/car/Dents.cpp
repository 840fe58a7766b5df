#include "game/modes/racing/car/Dents.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Random.h"
#include "engine/render/Mesh.h"

namespace Dents {

void Beat(Mesh& body, const Blow& blow) {
  constexpr float kDepth = 0.18f;  // metres
  // Long waves: what lies on the metal, as a lamp in its frame, must stay on it.
  constexpr float kCrumpled = 0.035f;
  constexpr float kWheelTop = 0.9f;  // beside a wheel the metal keeps its place, or the wheel would stand alone
  constexpr float kBeside = 0.02f;   // metres, to see how the surface turns
  const float reach = Lerp(0.35f, 0.85f, blow.force);  // metres
  const float strength = Lerp(0.3f, 1.0f, blow.force);
  const Vec3 inwards = Normalize(body.LocalBounds().Center() - blow.point);
  const auto beaten = [&](Vec3 place) {
    const float share = (1 - Distance(place, blow.point) / reach) * InverseLerp(kWheelTop * 0.7f, kWheelTop, place.y);
    if (share <= 0) return place;
    const float crumple = std::sin(place.x * 11 + place.y * 17 + place.z * 7) * kCrumpled;
    return place + (inwards * kDepth + Vec3{crumple, crumple, -crumple}) * (strength * std::min(share * 1.6f, 1.0f));
  };
  for (size_t i = 0; i < body.positions.size(); ++i) {
    Vec3& corner = body.positions[i];
    Vec3& normal = body.normals[i];
    const Vec3 right = Normalize(Cross(std::abs(normal.y) < 0.9f ? Vec3::Up : Vec3::Right, normal));
    const Vec3 up = Cross(normal, right);
    const Vec3 place = beaten(corner);
    if (place == corner) continue;
    normal = Normalize(Cross(beaten(corner + right * kBeside) - place, beaten(corner + up * kBeside) - place));
    corner = place;
  }
  body.Finish();
}

}  // namespace Dents
