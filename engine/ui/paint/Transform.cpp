/*
 * Builds, inverts and chains flat transforms, each kept as the images of the two axes and of the
 * origin.
 */
#include "engine/ui/paint/Transform.h"

namespace ui {

Transform Transform::Placed(Vec2 offset, Vec2 pivot, Vec2 scale, float degrees) {
  const Vec2 across = degrees == 0 ? Vec2{1, 0} : Vec2{std::cos(Radians(degrees)), std::sin(Radians(degrees))};
  Transform placed{across * scale.x, Vec2{-across.y, across.x} * scale.y, {0, 0}};
  // The origin is still zero here, so Apply shows where scale and turn alone take the pivot, and
  // the difference brings it back. At scale 2 a pivot of 10 lands on 20, so the origin becomes
  // -10.
  placed.origin = offset + (pivot - placed.Apply(pivot));
  return placed;
}

Transform Transform::Between(const Rect& from, const Rect& to) {
  // `from` must have a width and a height, as both are divided by.
  const Vec2 scale = to.Size() / from.Size();
  return {{scale.x, 0}, {0, scale.y}, to.Min() - from.Min() * scale};
}

Rect Transform::Apply(const Rect& rect) const {
  const Vec2 corner = Apply(rect.Min());
  const Vec2 across = xAxis * rect.width;
  const Vec2 down = yAxis * rect.height;
  return Rect::Between(corner + Min(across, {}) + Min(down, {}), corner + Max(across, {}) + Max(down, {}));
}

Transform Transform::Inverse() const {
  constexpr float kOutOfSight = -1e9f;
  const float area = xAxis.x * yAxis.y - xAxis.y * yAxis.x;
  // Besides zero this catches infinite, NaN and tiny denormal areas, whose division would give
  // useless numbers.
  if (!std::isnormal(area)) return {{0, 0}, {0, 0}, {kOutOfSight, kOutOfSight}};
  Transform inverse{Vec2{yAxis.y, -xAxis.y} / area, Vec2{-yAxis.x, xAxis.x} / area, {0, 0}};
  inverse.origin = -inverse.Apply(origin);
  return inverse;
}

Transform Transform::operator*(const Transform& inner) const {
  return {xAxis * inner.xAxis.x + yAxis * inner.xAxis.y, xAxis * inner.yAxis.x + yAxis * inner.yAxis.y,
          Apply(inner.origin)};
}

}  // namespace ui
