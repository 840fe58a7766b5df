#pragma once

#include "engine/effects/EffectRenderer.h"

// Snow that a storm drives past the eye, as thick as the atmosphere's `storm` says. It surrounds every view, and a
// scope sees as much of it as the naked eye: nothing of it is kept, and each flake's place follows from the time alone.
class DrivenSnow : public EffectRenderer {
 public:
  void OnCreate() override;
  Bounds WorldBounds() const override;
  void Build(const ViewPoint& view, TriangleList& triangles) override;

  DESCRIBE(DrivenSnow, (EffectRenderer))

 private:
  std::shared_ptr<Material> veils;
};
