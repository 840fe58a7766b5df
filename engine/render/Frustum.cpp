/*
 * Tells whether a view can see a box, and measures boxes in depth and matrices in scale. A box
 * counts as its middle and its reach along a direction, which spares a walk through eight corners.
 */
#include "engine/render/Frustum.h"

namespace {

// How far a box reaches from its middle along a direction.
float ReachAlong(const Bounds& box, Vec3 direction) { return Dot(box.Size(), Abs(direction)) / 2; }

}  // namespace

Frustum::Frustum(const ViewPoint& view) {
  const Vec2 atEye = view.HalfSizeAt(0);
  const Vec2 slope = view.HalfSizeAt(1) - atEye;
  const auto plane = [&](Vec3 inwards, float margin) { return Plane{inwards, margin - Dot(inwards, view.position)}; };
  // Inside means no farther aside than the half size at that depth. With a half width of 0 at the
  // eye and a slope of 0.5, a point 6 to the left at depth 10 gives -6 + 5 = -1: outside.
  planes = {plane(view.forward * slope.x + view.right, atEye.x), plane(view.forward * slope.x - view.right, atEye.x),
            plane(view.forward * slope.y + view.up, atEye.y), plane(view.forward * slope.y - view.up, atEye.y),
            plane(view.forward, -view.nearPlane)};
}

bool Frustum::Touches(const Bounds& box) const {
  if (box.IsEmpty()) return false;
  const Vec3 center = box.Center();
  for (const Plane& plane : planes) {
    // This is the value of the corner farthest inwards. Only its sign counts, so the planes
    // needn't have unit length.
    if (Dot(plane.inwards, center) + plane.offset + ReachAlong(box, plane.inwards) < 0) return false;
  }
  return true;
}

Bounds Transformed(const Bounds& box, const Mat4& matrix) {
  if (box.IsEmpty()) return box;
  const Vec3 center = matrix.TransformPoint(box.Center());
  const Vec3 half = box.Size() / 2;
  Vec3 reach;
  for (int axis = 0; axis < 3; ++axis) reach += Abs(matrix.columns[axis].Xyz()) * half[axis];
  return {center - reach, center + reach};
}

Bounds BoundsOfBall(Vec3 center, float radius) { return {center - Vec3::One * radius, center + Vec3::One * radius}; }

float NearestDepth(const ViewPoint& view, const Bounds& box) {
  return view.DepthOf(box.Center()) - ReachAlong(box, view.forward);
}

float FarthestDepth(const ViewPoint& view, const Bounds& box) {
  return view.DepthOf(box.Center()) + ReachAlong(box, view.forward);
}

// A column is as long as the scale along its axis: scales of 1, 2 and 3 give 3.
float LargestScale(const Mat4& matrix) {
  float squared = 0;
  for (int axis = 0; axis < 3; ++axis) squared = std::max(squared, LengthSquared(matrix.columns[axis].Xyz()));
  return std::sqrt(squared);
}
