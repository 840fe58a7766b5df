/*
 * Draws a line of a picture as a thin quad in the world, by placing its four corners behind their
 * pixels at one depth.
 */
#include "engine/render/ScreenLines.h"

void ScreenLines::Add(Vec2 from, Vec2 to, const Material& material, float width) {
  const Vec2 along = Normalize(to - from);
  // A quarter turn to the left, half the width long, so a width of 2 reaches one pixel to either
  // side.
  const Vec2 across = Vec2{-along.y, along.x} * (width / 2);
  const Vec2 size{static_cast<float>(view.width), static_cast<float>(view.height)};
  // Just past the near plane, which would otherwise cut the line off.
  const float depth = view.nearPlane + 1;
  const auto corner = [&](Vec2 pixel, Vec2 uv) {
    return TriangleVertex{view.ToWorld(pixel / size, depth), uv, Color::White};
  };
  triangles.Use(material);
  triangles.AddQuad({corner(from + across, {0, 0}), corner(to + across, {1, 0}), corner(to - across, {1, 1}),
                     corner(from - across, {0, 1})});
}
