#pragma once

#include "engine/render/RenderTexture.h"
#include "engine/render/ViewPoint.h"

// What the sea mirrors: the scenery and the ships, as seen from as far below its surface as the eye is above it.
// Through any point of a smooth surface one sees just what lies behind that point in this picture; the shader Sea
// adds waves. As those blur it, it is small, and a processor keeps it for as long as it holds all that a view needs.
class SeaMirror {
 public:
  // Whether the sea at this height lies before the eye at all.
  static bool IsBefore(const ViewPoint& view, float level);

  // Whether it must be drawn anew, for as many pictures as `mostPictures` in a row.
  bool IsOutdated(const ViewPoint& view, float level, int mostPictures) const;
  // The view to draw into `Target`.
  const ViewPoint& Turn(const ViewPoint& view, float level, int rows);
  // Moves the near plane of that view to the surface.
  static void CutOffBelow(float level, const ViewPoint& view, Mat4& aroundEyeToClip);
  gl::Target Target() { return picture.AsTarget(); }

  // For shaders; it leads from the world to the picture's (0, 0) to (1, 1).
  Mat4 Bind();

 private:
  RenderTexture picture{1, 1, DepthBuffer::Yes};
  ViewPoint from;  // below the surface
  ViewPoint eye;   // above it, as wide
  std::int64_t drawnIn = -1;
};
