/*
 * Tests single placed shapes: where a ray enters one, and whether two come within a gap of each
 * other, even along a way. A ray is moved into the shape's own axes and cast at a box, a capsule
 * or the triangles of a mesh. For touching, each shape but a mesh in `still` is reduced to the
 * corners of its box, and Bullet measures the distance between the convex hulls. Radii aren't
 * modelled as surfaces there, but added to the distance allowed.
 */
#include "engine/physics/PlacedShape.h"

#include <BulletCollision/CollisionShapes/btBvhTriangleMeshShape.h>
#include <BulletCollision/CollisionShapes/btConvexPointCloudShape.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkEpa2.h>
#include <BulletCollision/NarrowPhaseCollision/btRaycastCallback.h>

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/physics/BulletMath.h"
#include "engine/physics/CollisionMesh.h"

namespace {

// The functions up to `CastAtMesh` take a ray in the shape's own axes that starts close to it.

std::optional<SurfacePoint> CastAtBox(const Vec3& halfSize, const Ray& ray) {
  // The ray is inside the box from the last near face it crosses to the first far one. With a half
  // size of 1, a ray from x = -3 along +x enters at 2 and leaves at 4.
  SurfacePoint entry{.distance = -kInfinity};
  float exit = kInfinity;
  for (int axis = 0; axis < 3; ++axis) {
    const float speed = ray.direction[axis];
    if (speed == 0) {
      // Parallel to these two faces, it either runs between them all the way or misses the box.
      if (std::abs(ray.origin[axis]) > halfSize[axis]) return std::nullopt;
      continue;
    }
    const float nearFace = -std::copysign(halfSize[axis], speed);
    const float in = (nearFace - ray.origin[axis]) / speed;
    exit = std::min(exit, (-nearFace - ray.origin[axis]) / speed);
    if (in > entry.distance) {
      entry = {.distance = in};
      entry.normal[axis] = -std::copysign(1.0f, speed);
    }
  }
  return entry.distance <= exit ? std::optional(entry) : std::nullopt;
}

// When `offset + t * direction` first has the length `radius`; kInfinity when never.
float FirstAtRadius(const Vec3& offset, const Vec3& direction, float radius) {
  // The smaller root of a quadratic. From (-5, 0, 0) along +x to radius 1, `approach` is 5 and the
  // discriminant 1, so the result is 4. It is negative when the start lies inside.
  const float speedSquared = Dot(direction, direction);
  const float approach = -Dot(offset, direction);
  const float discriminant = approach * approach - speedSquared * (Dot(offset, offset) - radius * radius);
  return speedSquared > 0 && discriminant >= 0 ? (approach - std::sqrt(discriminant)) / speedSquared : kInfinity;
}

std::optional<SurfacePoint> CastAtCapsule(float halfLine, float radius, const Ray& ray) {
  const Vec3 across(0, 1, 1);
  // Without x, the capsule's tube is a circle. A ray along the axis has no speed across it and
  // gets kInfinity, which leaves the hit to the round ends.
  float distance = FirstAtRadius(ray.origin * across, ray.direction * across, radius);
  if (distance != kInfinity && std::abs(ray.origin.x + distance * ray.direction.x) > halfLine) distance = kInfinity;
  for (const float end : {-halfLine, halfLine}) {
    distance = std::min(distance, FirstAtRadius(ray.origin - Vec3(end, 0, 0), ray.direction, radius));
  }
  if (distance == kInfinity) return std::nullopt;

  const Vec3 point = ray.origin + ray.direction * distance;
  // The normal points away from the nearest point of the middle line. With a `halfLine` of 0 this
  // is a sphere.
  return SurfacePoint{distance, Normalize(point - Vec3(std::clamp(point.x, -halfLine, halfLine), 0, 0))};
}

// From a mesh shape's own axes to the numbers of its points, and back.
btVector3 ToMesh(const PlacedShape& shape, const btVector3& point) {
  return point / ToBullet(shape.meshScale) + ToBullet(shape.mesh->Center());
}

btVector3 FromMesh(const PlacedShape& shape, const btVector3& point) {
  return (point - ToBullet(shape.mesh->Center())) * ToBullet(shape.meshScale);
}

bool HasTriangles(const PlacedShape& shape) {
  // Must hold before `ToMesh` is called, which divides by the scale.
  return shape.mesh->Tree() && shape.meshScale.x * shape.meshScale.y * shape.meshScale.z != 0;
}

struct NearestTriangle : btTriangleRaycastCallback {
  using btTriangleRaycastCallback::btTriangleRaycastCallback;

  btScalar reportHit(const btVector3& hitNormal, btScalar fraction, int /*part*/, int /*triangle*/) override {
    normal = hitNormal;
    // Bullet keeps this as the new limit, so later triangles count only if they are nearer.
    return fraction;
  }

  std::optional<btVector3> normal;
};

std::optional<SurfacePoint> CastAtMesh(const PlacedShape& shape, const Ray& ray, float length) {
  if (!HasTriangles(shape)) return std::nullopt;
  const btVector3 from = ToMesh(shape, ToBullet(ray.origin));
  // `length` must be finite here. Scaling keeps proportions along the ray, so the fraction found
  // among the mesh's points holds for the real length too: 0.25 of 8 is 2.
  const btVector3 to = ToMesh(shape, ToBullet(ray.origin + ray.direction * length));
  NearestTriangle nearest(from, to);
  shape.mesh->Tree()->performRaycast(&nearest, from, to);
  if (!nearest.normal) return std::nullopt;
  // Normals scale inversely to points, or they would lean wrongly on a stretched mesh: at scale
  // (2, 1, 1), (1, 1, 0) becomes (0.5, 1, 0) before it is normalized.
  return SurfacePoint{nearest.m_hitFraction * length,
                      Normalize(FromBullet(*nearest.normal / ToBullet(shape.meshScale)))};
}

// The corners of a shape's box at both ends of a way: all that the box covered is their convex hull.
class Hull {
 public:
  Hull(const Vec3& halfSize, const btTransform& placement, const btVector3& way) {
    // One point doubles with each extent that isn't zero: a sphere keeps 1, a capsule's line has
    // 2, a box 8, and a box on its way 16.
    points[count++] = placement.getOrigin();
    for (int axis = 0; axis < 3; ++axis) {
      const btVector3 half = placement.getBasis().getColumn(axis) * halfSize[axis];
      Extrude(-half, half);
    }
    // The placement is the end of the way, so the copies lie back at its start.
    Extrude(-way, btVector3(0, 0, 0));
  }

  bool IsWithin(float distance, btVector3* otherPoints, int otherCount) {
    const btVector3 unscaled(1, 1, 1);
    const btConvexPointCloudShape own(points.data(), count, unscaled, /*computeAabb=*/false);
    const btConvexPointCloudShape other(otherPoints, otherCount, unscaled, /*computeAabb=*/false);
    const btTransform& origin = btTransform::getIdentity();
    btGjkEpaSolver2::sResults result;
    if (btGjkEpaSolver2::Distance(&own, origin, &other, origin, points[0] - otherPoints[0], result)) {
      return result.distance <= distance;
    }
    // `Distance` returns false for hulls that overlap, as they have no distance. Any other status
    // counts as apart.
    return result.status == btGjkEpaSolver2::sResults::Penetrating;
  }

  std::array<btVector3, 16> points;
  int count = 0;

 private:
  void Extrude(const btVector3& from, const btVector3& to) {
    if (from == to) return;
    for (int i = 0; i < count; ++i) {
      // The copy has to be made before the point itself is shifted.
      points[count + i] = points[i] + to;
      points[i] += from;
    }
    count *= 2;
  }
};

struct AnyTriangleWithin : btTriangleCallback {
  AnyTriangleWithin(const PlacedShape& shape, Hull& hull, float distance)
      : shape(shape), hull(hull), distance(distance) {}

  void processTriangle(btVector3* corners, int /*part*/, int /*triangle*/) override {
    if (found) return;
    // The hull and the distance are in the shape's axes, so the triangle must be scaled before it
    // is measured.
    btVector3 scaled[] = {FromMesh(shape, corners[0]), FromMesh(shape, corners[1]), FromMesh(shape, corners[2])};
    found = hull.IsWithin(distance, scaled, std::size(scaled));
  }

  const PlacedShape& shape;
  Hull& hull;
  float distance;
  bool found = false;
};

bool IsMeshWithin(const PlacedShape& shape, Hull& hull, float distance) {
  if (!HasTriangles(shape)) return false;
  btVector3 low(kInfinity, kInfinity, kInfinity);
  btVector3 high = -low;
  for (int i = 0; i < hull.count; ++i) {
    // Low and high are taken after the conversion, as a negative scale swaps them.
    const btVector3 point = ToMesh(shape, hull.points[i]);
    low.setMin(point);
    high.setMax(point);
  }
  // The distance in the mesh's own measure: 0.5 at scale 2 is 0.25. A mirrored axis must not
  // shrink the box, hence the absolute value.
  const btVector3 border = btVector3(distance, distance, distance) / ToBullet(shape.meshScale).absolute();
  AnyTriangleWithin search(shape, hull, distance);
  shape.mesh->Tree()->processAllTriangles(&search, low - border, high + border);
  return search.found;
}

}  // namespace

std::optional<SurfacePoint> CastRay(const PlacedShape& shape, const Ray& ray, float length) {
  const float reach = shape.Reach();
  if (reach == 0 || !PassesNear(ray, length, shape.pose.position, reach)) return std::nullopt;

  // Squares of a kilometre have no digits left for the rim of a head, so the ray starts anew close to the shape.
  const Vec3 offset = ray.origin - shape.pose.position;
  // `ray.direction` must have length 1. For a shape 1000 ahead with reach 1, 998 are skipped.
  const float skipped = std::max(0.0f, -Dot(offset, ray.direction) - 2 * reach);
  const Quat back = Inverse(shape.pose.rotation);
  const Ray local{back * (offset + ray.direction * skipped), back * ray.direction};
  // Four reaches go past the far side of the shape, and make even an endless ray finite for
  // `CastAtMesh`.
  const float rest = std::min(length - skipped, 4 * reach);

  std::optional<SurfacePoint> met;
  if (shape.mesh) {
    met = CastAtMesh(shape, local, rest);
  } else if (shape.radius > 0) {
    met = CastAtCapsule(shape.halfSize.x, shape.radius, local);
  } else {
    met = CastAtBox(shape.halfSize, local);
  }
  // A ray that starts inside a box or capsule entered it at a negative distance, so it doesn't
  // meet it.
  if (!met || met->distance < 0 || met->distance > rest) return std::nullopt;
  return SurfacePoint{skipped + met->distance, shape.pose.rotation * met->normal};
}

bool PassesNear(const Ray& ray, float length, Vec3 point, float reach) {
  const Vec3 toPoint = point - ray.origin;
  // From the point of the ray nearest to `point`, held between its two ends.
  const Vec3 miss = toPoint - ray.direction * std::clamp(Dot(toPoint, ray.direction), 0.0f, length);
  return Dot(miss, miss) <= reach * reach;
}

bool Touches(const PlacedShape& moving, Vec3 way, const PlacedShape& still, float gap) {
  // A mesh has to be `still` to be tested by its triangles. Of two meshes, the one with less reach
  // is `moving` and counts as its box. Seen from the other shape, the way is reversed.
  if (moving.mesh && (!still.mesh || moving.Reach() > still.Reach())) return Touches(still, -way, moving, gap);

  const btTransform frame = ToBullet(still.pose);
  // All is measured in the axes of `still`. A vector times the basis is turned by its inverse.
  Hull hull(moving.halfSize, frame.inverseTimes(ToBullet(moving.pose)), ToBullet(way) * frame.getBasis());
  // Spheres with radii 0.5 and 0.3 are two points here, which touch at up to 0.8 plus the gap.
  const float distance = moving.radius + still.radius + gap;
  if (still.mesh) return IsMeshWithin(still, hull, distance);

  Hull other(still.halfSize, btTransform::getIdentity(), btVector3(0, 0, 0));
  return hull.IsWithin(distance, other.points.data(), other.count);
}
