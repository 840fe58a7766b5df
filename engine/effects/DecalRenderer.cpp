/*
 * Keeps flat marks in the space of the object they were painted on and turns them back into world
 * space whenever they are counted, measured or drawn. All three go through `ForEachMark`, so they
 * agree on which marks can be seen.
 */
#include "engine/effects/DecalRenderer.h"

#include "engine/scene/SceneObject.h"

namespace {

// Collision shapes lie a little inside what is drawn.
constexpr float kLift = 0.006f;

}  // namespace

template <class Visit>
void DecalRenderer::ForEachMark(Visit visit) const {
  for (const Mark& mark : marks) {
    // `isOnSurface` outlasts the surface: without it, a mark whose object is gone would pass for
    // one in world space.
    if (!mark.isOnSurface) {
      visit(mark.center, mark.right, mark.up, mark.color);
    } else if (mark.surface && mark.surface->IsActiveInHierarchy()) {
      const Mat4& toWorld = mark.surface->WorldMatrix();
      visit(toWorld.TransformPoint(mark.center), toWorld.TransformVector(mark.right), toWorld.TransformVector(mark.up),
            mark.color);
    }
  }
}

void DecalRenderer::Paint(Vec3 point, Vec3 normal, float size, SceneObject* surface, Color color) {
  const Quat facing = Quat::FromTo(Vec3::Forward, -normal) * Quat::AngleAxis(chance.Range(0.0f, 360.0f), Vec3::Forward);
  // The inverse also takes out the surface's scale, so `size` holds in world metres at the moment
  // of painting.
  const Mat4 toSurface = surface ? Inverse(surface->WorldMatrix()) : Mat4();
  marks.push_back({.center = toSurface.TransformPoint(point + Normalize(normal) * kLift),
                   .right = toSurface.TransformVector(facing * Vec3::Right * (size / 2)),
                   .up = toSurface.TransformVector(facing * Vec3::Up * (size / 2)),
                   .color = color,
                   .surface = surface,
                   .isOnSurface = surface != nullptr});

  std::erase_if(marks, [](const Mark& mark) { return mark.isOnSurface && !mark.surface; });
  // Erases from the front, where the oldest are. A negative capacity counts as zero and keeps
  // none.
  if (std::ssize(marks) > capacity) marks.erase(marks.begin(), marks.end() - std::max(capacity, 0));
}

int DecalRenderer::MarkCount() const {
  int count = 0;
  ForEachMark([&](Vec3, Vec3, Vec3, Color) { ++count; });
  return count;
}

Bounds DecalRenderer::WorldBounds() const {
  Bounds bounds;
  ForEachMark([&](Vec3 center, Vec3 right, Vec3 up, Color) {
    // Half the box around the rectangle, however it is turned.
    const Vec3 reach = Abs(right) + Abs(up);
    bounds.Include({center - reach, center + reach});
  });
  return bounds;
}

void DecalRenderer::Build(const ViewPoint&, TriangleList& triangles) {
  if (!UseMaterial(triangles)) return;
  ForEachMark(
      [&](Vec3 center, Vec3 right, Vec3 up, Color color) { AddRectangle(triangles, center, right, up, color); });
}
