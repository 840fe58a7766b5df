/*
 * Converts points between the world, the viewport and clip space for both kinds of lens. They
 * differ mainly in `HalfSizeAt`: with perspective the visible size grows with the depth, otherwise
 * it stays the same. The conversions use plain dot products, so `right`, `up` and `forward` must
 * be unit vectors at right angles to each other.
 */
#include "engine/render/ViewPoint.h"

namespace {

constexpr float kLeastDepth = 1e-4f;

}  // namespace

float ViewPoint::DepthOf(Vec3 point) const { return Dot(point - position, forward); }

Vec2 ViewPoint::HalfSizeAt(float depth) const {
  return Vec2{Aspect(), 1} * (orthographic ? halfHeight : halfHeight * depth);
}

float ViewPoint::MetresPerPixel(Vec3 point) const {
  // Points before the near plane or behind the eye count as lying on it, which keeps the size
  // positive.
  return HalfSizeAt(std::max(DepthOf(point), nearPlane)).y * 2 / static_cast<float>(height);
}

Vec3 ViewPoint::ToViewport(Vec3 point) const {
  const Vec3 offset = point - position;
  const float depth = DepthOf(point);
  // Only the divisor is kept away from zero; the depth returned is the true one. Behind the eye,
  // perspective makes the size negative, which mirrors x and y.
  const Vec2 size = HalfSizeAt(std::abs(depth) < kLeastDepth ? kLeastDepth : depth) * 2;
  return {Dot(offset, right) / size.x + 0.5f, Dot(offset, up) / size.y + 0.5f, depth};
}

Vec3 ViewPoint::ToWorld(Vec2 viewportPoint, float depth) const { return position + OffsetTo(viewportPoint, depth); }

Vec3 ViewPoint::OffsetTo(Vec2 viewportPoint, float depth) const {
  // Maps 0 to 1 onto -1 to 1: the viewport point (0.75, 0.5) lies half of the half width to the
  // right.
  const Vec2 sideways = (viewportPoint * 2 - Vec2{1, 1}) * HalfSizeAt(depth);
  return right * sideways.x + up * sideways.y + forward * depth;
}

Ray ViewPoint::RayThrough(Vec2 viewportPoint) const {
  return {ToWorld(viewportPoint, nearPlane), orthographic ? forward : Normalize(OffsetTo(viewportPoint, 1))};
}

ViewPoint ViewPoint::TurnedBy(Vec2 heights) const {
  ViewPoint turned = *this;
  // With a `halfHeight` of 0.5, heights of (1, 0) add one whole `right` to `forward`, a turn of 45
  // degrees.
  turned.forward = Normalize(forward + (right * heights.x + up * heights.y) * (2 * halfHeight));
  turned.right = Normalize(Cross(up, turned.forward));
  // Needs no `Normalize`, as both factors are unit vectors at right angles.
  turned.up = Cross(turned.forward, turned.right);
  return turned;
}

Mat4 ViewPoint::WorldToView() const {
  return {{Vec4{right.x, up.x, forward.x, 0}, Vec4{right.y, up.y, forward.y, 0}, Vec4{right.z, up.z, forward.z, 0},
           Vec4{-Dot(right, position), -Dot(up, position), -Dot(forward, position), 1}}};
}

Mat4 ViewPoint::Projection() const {
  const Vec2 half = HalfSizeAt(1);
  const float range = farPlane - nearPlane;
  const float middle = (farPlane + nearPlane) / range;
  const Vec4 x{1 / half.x, 0, 0, 0};
  const Vec4 y{0, 1 / half.y, 0, 0};
  if (orthographic) return {{x, y, Vec4{0, 0, 2 / range, 0}, Vec4{0, 0, -middle, 1}}};
  // The 1 in the third column copies the depth into w. After the division by w, the near plane
  // lands on -1 and the far plane on 1.
  return {{x, y, Vec4{0, 0, middle, 1}, Vec4{0, 0, -2 * farPlane * nearPlane / range, 0}}};
}
