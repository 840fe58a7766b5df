#pragma once

#include "engine/render/TriangleRenderer.h"

// A level or upright stroke of the reticle, centred on its object. It is laid on whole pixels, and has a dark edge: so
// it is sharp on every screen, and shows against the sky as against the night.
class SightLine : public TriangleRenderer {
 public:
  Vec2 size{1, 1};  // in the reticle's units
  Color color{1, 1, 1, 1};
  Color edgeColor{0, 0, 0, 0.45f};

  void OnCreate() override;

  Bounds WorldBounds() const override;
  void Build(const ViewPoint& view, TriangleList& triangles) override;

 private:
  std::shared_ptr<Material> material;

  DESCRIBE(SightLine, (TriangleRenderer), size, color, edgeColor)
};
