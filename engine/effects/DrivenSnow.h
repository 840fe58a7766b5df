#pragma once

#include "engine/effects/EffectRenderer.h"

// Snow that falls around the eye, and that a storm drives past it, as thick and fast as the atmosphere's `storm` says.
// It surrounds every view, and a scope sees as much of it as the naked eye: nothing of it is kept, and each flake's
// place follows from the time alone.
class DrivenSnow : public EffectRenderer {
 public:
  void OnCreate() override;
  Bounds WorldBounds() const override;
  void Build(const ViewPoint& view, TriangleList& triangles) override;

  DESCRIBE(DrivenSnow, (EffectRenderer))

 private:
  std::shared_ptr<Material> veils;
};
