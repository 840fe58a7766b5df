/*
 * Remembers where an object has been and when, and draws a ribbon through those points. In each
 * late frame `Record` adds or moves the newest point, then `CutTail` drops what is older than
 * `time` seconds. `Build` walks from the oldest point to the newest and lays two vertices beside
 * each.
 */
#include "engine/effects/TrailRenderer.h"

#include "engine/base/Clock.h"
#include "engine/render/ViewPoint.h"
#include "engine/scene/SceneObject.h"

void TrailRenderer::Clear() {
  points.clear();
  Record();
}

void TrailRenderer::OnDisable() {
  points.clear();
  EffectRenderer::OnDisable();
}

// Before the object's first move, which for a bullet is a long one.
void TrailRenderer::OnStart() { Clear(); }

void TrailRenderer::OnLateFrame() {
  Record();
  CutTail();
}

void TrailRenderer::Record() {
  const Point now{Object().Position(), Time().GameTime()};
  const size_t count = points.size();
  // The last point follows the object until it was left at least `minVertexDistance` from the one
  // before; then a new one is added.
  if (count >= 2 && Distance(points[count - 2].position, points.back().position) < minVertexDistance) {
    points.back() = now;
  } else if (count == 0 || now.time > points.back().time || now.position != points.back().position) {
    points.push_back(now);
  }
}

// The far end slides along the way, so that the ribbon doesn't shorten by jerks.
void TrailRenderer::CutTail() {
  const double oldest = Time().GameTime() - time;
  while (points.size() >= 2 && points[1].time <= oldest) points.erase(points.begin());
  if (points.size() < 2 || points[0].time >= oldest) return;
  // The first point is older than `oldest` and the second younger, so the divisor is above zero.
  // With points at 1.8 s and 2.2 s and `oldest` at 1.9 s the share is 0.25.
  const auto share = static_cast<float>((oldest - points[0].time) / (points[1].time - points[0].time));
  points[0] = {Lerp(points[0].position, points[1].position, share), oldest};
}

Bounds TrailRenderer::WorldBounds() const {
  if (points.size() < 2) return {};
  const Vec3 margin = Vec3::One * std::max(startWidth, endWidth);
  Bounds bounds;
  for (const Point& point : points) bounds.Include({point.position - margin, point.position + margin});
  return bounds;
}

void TrailRenderer::Build(const ViewPoint& view, TriangleList& triangles) {
  float length = 0;
  for (size_t i = 1; i < points.size(); ++i) length += Distance(points[i - 1].position, points[i].position);
  // One point or none gives a length of 0 and ends here, before the division by `length`.
  if (length < kTinyLength || !UseMaterial(triangles)) return;

  strip.clear();
  float covered = 0;
  for (size_t i = 0; i < points.size(); ++i) {
    const Vec3 position = points[i].position;
    const Vec3 before = points[i > 0 ? i - 1 : i].position;
    const Vec3 after = points[std::min(i + 1, points.size() - 1)].position;
    covered += Distance(before, position);
    // Summed from the oldest point: 1 at the far end, 0 at the object.
    const float along = 1 - covered / length;

    const float wanted = Lerp(startWidth, endWidth, along);
    const float width = std::min(VisibleWidth(wanted, position, view), view.MetresPerPixel(position) * mostPixels);
    const Vec3 sight = view.orthographic ? view.forward : position - view.position;
    Color tint = Widened(color.Evaluate(along), wanted, width);
    if (headOn > 0 && Dot(after - before, sight) < 0) {
      tint.a *= SmoothStep(Clamp01(Length(Cross(Normalize(after - before), Normalize(sight))) / headOn));
    }
    // Square to both the way and the sight, so the ribbon shows its flat side.
    const Vec3 aside = Normalize(Cross(after - before, sight)) * (width / 2);
    strip.push_back({position - aside, {along, 0}, tint});
    strip.push_back({position + aside, {along, 1}, tint});
  }
  triangles.AddStrip(strip);
}
