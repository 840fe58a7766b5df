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
  // The picture on a rectangle, whose sides reach from the centre as far as `right` and `up`.
  static void AddRectangle(TriangleList& triangles, Vec3 center, Vec3 right, Vec3 up, Color color);

  DESCRIBE(EffectRenderer, (TriangleRenderer), shader, picture)
};
