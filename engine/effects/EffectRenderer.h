#pragma once

#include <memory>
#include <string>

#include "engine/render/Texture.h"
#include "engine/render/TriangleRenderer.h"

// Base of particles, trails and decals: triangles with one material, which `SetMaterial` replaces.
class EffectRenderer : public TriangleRenderer {
 public:
  // What the material is made of when it is created without one.
  std::string shader = "Particle";
  std::shared_ptr<Texture> picture;

  void OnCreate() override;

 protected:
  // Begins this renderer's triangles; says whether there is a material to draw them with.
  bool UseMaterial(TriangleList& triangles) const;
  // What is thinner than a pixel or so flickers: it is drawn this wide instead.
  static float VisibleWidth(float width, Vec3 position, const ViewPoint& view);
  // And fainter for it, but less so than in nature: sparks and tracers are there to be seen.
  static Color Widened(Color color, float trueWidth, float visibleWidth);
  // The picture on a rectangle, whose sides reach from the centre as far as `right` and `up`.
  static void AddRectangle(TriangleList& triangles, Vec3 center, Vec3 right, Vec3 up, Color color);

  // Of that rectangle, only what the hull holds.
  static void AddHull(TriangleList& triangles, const InkHull& hull, Vec3 center, Vec3 right, Vec3 up, Color color);
  // Likewise, but only that share of the way from the middle, and with corners all over it and the whole of `right`, by
  // which a shader can give it depth.
  static void AddDome(TriangleList& triangles, const InkHull& hull, float share, Vec3 center, Vec3 right, Vec3 up,
                      Color color);
  // A smaller rectangle around that hull, with a rim so many metres wide for what filtering spreads.
  static void AddBox(TriangleList& triangles, const InkHull& hull, float rim, Vec3 center, Vec3 right, Vec3 up,
                     Color color);

  DESCRIBE(EffectRenderer, (TriangleRenderer), shader, picture)
};
