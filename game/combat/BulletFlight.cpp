#include "game/combat/BulletFlight.h"

namespace {

constexpr float kHeight = 1.7f;

}  // namespace

Vec3 BulletFlight::NearestTo(Vec3 feet) const {
  const Vec3 way = to - from;
  // Measured to his middle; kTinyLength keeps a shot of no length from dividing by zero.
  const float share = Dot(feet + Vec3::Up * (kHeight / 2) - from, way) / std::max(LengthSquared(way), kTinyLength);
  return from + way * Clamp01(share);
}

float BulletFlight::DistanceTo(Vec3 feet) const {
  const Vec3 bullet = NearestTo(feet);
  return Distance(bullet, {feet.x, std::clamp(bullet.y, feet.y, feet.y + kHeight), feet.z});
}
