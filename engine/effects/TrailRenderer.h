#pragma once

#include <limits>
#include <vector>

#include "engine/effects/ColorRamp.h"
#include "engine/effects/EffectRenderer.h"
#include "engine/render/TriangleList.h"

// A ribbon along the way that its object has come, turned to the camera and never thinner than a pixel. The picture's
// left edge is at the object. Switching it off forgets the way.
class TrailRenderer : public EffectRenderer {
 public:
  float time = 0.5f;  // how many seconds of the way it shows, in game time
  // In metres, at the object and at the far end.
  float startWidth = 0.05f;
  float endWidth = 0;
  float mostPixels = std::numeric_limits<float>::infinity();  // that it covers across, however near it comes
  // The sine of its angle to the sight below which it is fainter where it flies at the eye: there it would stand like a
  // post before whoever sent it.
  float headOn = 0;
  ColorRamp color;  // from the object to the far end
  float minVertexDistance = 0.1f;

  // Call it after moving the object by a jump.
  void Clear();

  void OnDisable() override;
  void OnStart() override;
  void OnLateFrame() override;
  Bounds WorldBounds() const override;
  void Build(const ViewPoint& view, TriangleList& triangles) override;

 private:
  struct Point {
    Vec3 position;
    double time = 0;
  };

  void Record();
  void CutTail();

  std::vector<Point> points;  // the oldest first; the last one moves with the object
  std::vector<TriangleVertex> strip;

  DESCRIBE(TrailRenderer, (EffectRenderer), time, startWidth, endWidth, mostPixels, headOn, color, minVertexDistance)
};
