#include "game/modes/racing/car/Dents.h"

#include <algorithm>

#include "engine/base/Random.h"
#include "engine/render/Mesh.h"

namespace Dents {

void Beat(Mesh& body, Vec3 point) {
  constexpr float kReach = 0.85f;  // metres
  constexpr float kDepth = 0.24f;
  constexpr float kCrumpled = 0.05f;
  constexpr float kWheelTop = 0.9f;  // beside a wheel the metal keeps its place, or the wheel would stand alone
  const Vec3 inwards = Normalize(body.LocalBounds().Center() - point);
  for (Vec3& corner : body.positions) {
    const float share = (1 - Distance(corner, point) / kReach) * InverseLerp(kWheelTop * 0.7f, kWheelTop, corner.y);
    if (share <= 0) continue;
    // Corners that lie together stay together.
    const float crumple = std::sin(corner.x * 31 + corner.y * 47 + corner.z * 19) * kCrumpled;
    corner += (inwards * kDepth + Vec3{crumple, crumple, -crumple}) * std::min(share * 1.6f, 1.0f);
  }
  body.normals.clear();
  body.Finish();
}

void LoosenBumper(Mesh& body, float side) {
  constexpr float kThickness = 0.3f;  // metres
  constexpr float kTop = 0.62f;
  constexpr float kDrop = 0.18f;
  const Bounds whole = body.LocalBounds();
  for (Vec3& corner : body.positions) {
    if (corner.z > whole.min.z + kThickness || corner.y > kTop) continue;
    const float loose = InverseLerp(-side * whole.max.x, side * whole.max.x, corner.x);
    corner += Vec3{0, -kDrop, -kDrop / 2} * loose;
  }
  body.Finish();
}

}  // namespace Dents
