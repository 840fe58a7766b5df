#pragma once

#include "engine/render/Renderer.h"
#include "engine/render/TriangleList.h"
#include "engine/render/ViewPoint.h"

// Base of particles, trails, decals and text in the scene: things that make their triangles for each picture. They
// cast no shadows; blended ones are drawn from far to near by the middle of `WorldBounds`, and neighbours in that
// order that share a material take one call. Shaders for them are the `kEffectShaders` of `RenderPipeline`.
class TriangleRenderer : public Renderer {
 public:
  // Called only when a camera that draws sees `WorldBounds`. Begin with `triangles.Use(material)`.
  virtual void Build(const ViewPoint& view, TriangleList& triangles) = 0;

  void Submit(DrawList& list) final;
  bool CastsShadows() const final { return false; }
};
