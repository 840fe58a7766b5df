#pragma once

#include "engine/render/RenderTexture.h"
#include "engine/render/ViewPoint.h"

// What the sea mirrors, or a street in the rain: the scenery and the ships, as seen from as far below its surface as
// the eye is above it. Through any point of a smooth surface one sees just what lies behind that point in this picture;
// the shader Sea adds waves. As those blur it, it is small, and a processor keeps it for as long as it holds all that a
// view needs.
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
  // Once it is drawn: rough water shows only a blur of it.
  void MakeCopies() { picture.MakeCopies(); }

  // Asks the driver whether any pixel of what `draw` draws is seen: land may hide all of the sea.
  void Watch(const ViewPoint& view, const auto& draw) {
    BeginWatch(view);
    draw();
    EndWatch();
  }
  // What it answered, if the picture before was watched from the same place; else true.
  bool WasSeen(const ViewPoint& view) const;

  // For shaders; it leads from the world to the picture's (0, 0) to (1, 1).
  Mat4 Bind();

 private:
  void BeginWatch(const ViewPoint& view);
  static void EndWatch();

  RenderTexture picture{1, 1, DepthBuffer::Yes, Copies::Yes};
  ViewPoint from;  // below the surface
  ViewPoint eye;   // above it, as wide
  std::int64_t drawnIn = -1;

  unsigned query = 0;  // goes with the context
  std::int64_t watchedIn = -1;
  ViewPoint watched;
};
