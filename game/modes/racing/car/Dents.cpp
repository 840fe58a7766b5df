#include "game/modes/racing/car/Dents.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Random.h"
#include "engine/render/Mesh.h"

namespace Dents {

void Beat(Mesh& body, Vec3 point) {
  constexpr float kReach = 0.85f;  // metres
  constexpr float kDepth = 0.18f;
  // Long waves: what lies on the metal, as a lamp in its frame, must stay on it.
  constexpr float kCrumpled = 0.035f;
  constexpr float kWheelTop = 0.9f;  // beside a wheel the metal keeps its place, or the wheel would stand alone
  constexpr float kBeside = 0.02f;   // metres, to see how the surface turns
  const Vec3 inwards = Normalize(body.LocalBounds().Center() - point);
  const auto beaten = [&](Vec3 place) {
    const float share = (1 - Distance(place, point) / kReach) * InverseLerp(kWheelTop * 0.7f, kWheelTop, place.y);
    if (share <= 0) return place;
    const float crumple = std::sin(place.x * 11 + place.y * 17 + place.z * 7) * kCrumpled;
    return place + (inwards * kDepth + Vec3{crumple, crumple, -crumple}) * std::min(share * 1.6f, 1.0f);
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
