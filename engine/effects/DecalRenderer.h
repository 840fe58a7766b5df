#pragma once

#include <vector>

#include "engine/base/Random.h"
#include "engine/effects/EffectRenderer.h"

// Marks on flat surfaces, all of one picture and drawn in one call: bullet holes. The template "Effects/BulletHoles"
// has one. Where its own object is doesn't matter.
class DecalRenderer : public EffectRenderer {
 public:
  DecalRenderer() { shader = "Decal"; }

  int capacity = 128;  // beyond it the oldest mark goes

  // `size` is the picture's width in metres. With a `surface` the mark moves, hides and ends with that object.
  void Paint(Vec3 point, Vec3 normal, float size, SceneObject* surface = nullptr, Color color = Color::White);
  void Clear() { marks.clear(); }
  // Of those that can be seen.
  int MarkCount() const;

  Bounds WorldBounds() const override;
  void Build(const ViewPoint& view, TriangleList& triangles) override;

 private:
  // In the space of its surface, or of the world.
  struct Mark {
    Vec3 center;
    Vec3 right;
    Vec3 up;
    Color color;
    Ref<SceneObject> surface;
    bool isOnSurface = false;
  };

  // Those that can be seen, in the world.
  template <class Visit>
  void ForEachMark(Visit visit) const;

  std::vector<Mark> marks;  // the oldest first
  RandomGenerator chance;

  DESCRIBE(DecalRenderer, (EffectRenderer), capacity)
};
