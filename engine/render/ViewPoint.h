#pragma once

#include "engine/base/Math.h"

// From where, and through what lens, a picture is taken.
struct ViewPoint {
  Vec3 position{0, 0, 0};
  Vec3 right{1, 0, 0};
  Vec3 up{0, 1, 0};
  Vec3 forward{0, 0, 1};

  bool orthographic = false;
  float halfHeight = 1;  // of what is seen: in metres if orthographic, else at a distance of one metre
  float nearPlane = 0.3f;
  float farPlane = 1000;
  int width = 1;  // of the picture, in pixels
  int height = 1;

  bool operator==(const ViewPoint&) const = default;

  float Aspect() const { return static_cast<float>(width) / static_cast<float>(height); }
  float DepthOf(Vec3 point) const;
  // How large a pixel is there: keeps tracers and sparks from getting thinner than one.
  float MetresPerPixel(Vec3 point) const;
  // Of what is seen there, in metres.
  float HeightAt(Vec3 point) const { return MetresPerPixel(point) * static_cast<float>(height); }
  // Half the width and height of what is seen at a depth.
  Vec2 HalfSizeAt(float depth) const;

  // Viewport points run from (0, 0) at the bottom left to (1, 1); z is the depth.
  Vec3 ToViewport(Vec3 point) const;
  Vec3 ToWorld(Vec2 viewportPoint, float depth) const;
  Vec3 OffsetTo(Vec2 viewportPoint, float depth) const;
  // Starts on the near plane.
  Ray RayThrough(Vec2 viewportPoint) const;

  // Turned by so many heights of the picture.
  ViewPoint TurnedBy(Vec2 heights) const;

  Mat4 WorldToView() const;
  Mat4 Projection() const;
};
