#pragma once

#include "engine/render/TriangleList.h"
#include "engine/render/ViewPoint.h"

// Lines over a camera's picture.
class ScreenLines {
 public:
  // `view` is the camera's own, whose pixels the lines are given in.
  ScreenLines(const ViewPoint& view, TriangleList& triangles) : view(view), triangles(triangles) {}

  // In pixels from the bottom left. The material ("Particle" with a "_Color", say) must live until the picture is done.
  void Add(Vec2 from, Vec2 to, const Material& material, float width = 2);

 private:
  ViewPoint view;
  TriangleList& triangles;
};
