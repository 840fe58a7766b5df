#pragma once

#include <optional>

#include "engine/physics/Pose.h"

class CollisionMesh;

// A collider's shape as it lies in the world at one moment, its scale worked in: a box, thickened by a radius.
// A box has no radius, a sphere no box, a capsule a box that is a line along x. For a mesh the box is its bounds.
struct PlacedShape {
  Pose pose;  // of the box's centre
  Vec3 halfSize{};
  float radius = 0;
  const CollisionMesh* mesh = nullptr;
  Vec3 meshScale = Vec3::One;

  float Reach() const { return Length(halfSize) + radius; }  // no point of it is farther from the centre
};

struct SurfacePoint {
  float distance = 0;
  Vec3 normal{};  // against the ray
};

// Where a ray with a direction of length 1 first meets the shape. One that starts inside a box, sphere or capsule
// doesn't meet it.
std::optional<SurfacePoint> CastRay(const PlacedShape& shape, const Ray& ray, float length);

// Whether the ray comes within `reach` of a point.
bool PassesNear(const Ray& ray, float length, Vec3 point, float reach);

// Whether `moving` was within `gap` of `still` anywhere on its straight way here, which `way` points along. Of two
// meshes the smaller counts as its box.
bool Touches(const PlacedShape& moving, Vec3 way, const PlacedShape& still, float gap = 0);
