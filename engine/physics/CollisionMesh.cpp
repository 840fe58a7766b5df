/*
 * Turns points and triangle indices into a Bullet triangle tree with its bounds. The constructor
 * sends each usable triangle through Add, which halves it until its longest edge is short enough
 * or its splits run out, and appends points and corners on the way. Bullet's index array points
 * into both vectors, so the tree is built after the last split and neither vector may change
 * later.
 */
#include "engine/physics/CollisionMesh.h"

#include <BulletCollision/CollisionShapes/btBvhTriangleMeshShape.h>
#include <BulletCollision/CollisionShapes/btTriangleIndexVertexArray.h>

#include <algorithm>
#include <utility>

#include "engine/physics/BulletMath.h"

namespace {

constexpr size_t kCorners = 3;

// On a triangle as long as a street, single precision makes a limb that lies there shiver.
constexpr float kLongestEdge = 16;
constexpr int kMostSplits = 10;

}  // namespace

CollisionMesh::CollisionMesh(std::vector<Vec3> allPoints, const std::vector<uint32_t>& indices)
    : points(std::move(allPoints)) {
  // Add appends midpoints, so a check against the growing size would let a bad index name one of
  // them.
  const size_t givenPoints = points.size();
  corners.reserve(indices.size());
  for (size_t first = 0; first + kCorners <= indices.size(); first += kCorners) {
    const Triangle triangle{indices[first], indices[first + 1], indices[first + 2]};
    if (std::ranges::max(triangle) < givenPoints) Add(triangle, kMostSplits);
  }
  if (corners.empty()) return;

  triangles = std::make_unique<btTriangleIndexVertexArray>(static_cast<int>(corners.size() / kCorners), corners.data(),
                                                           kCorners * sizeof(int), static_cast<int>(points.size()),
                                                           &points.front().x, sizeof(Vec3));
  tree = std::make_unique<btBvhTriangleMeshShape>(triangles.get(), /*useQuantizedAabbCompression=*/true);
  center = FromBullet((tree->getLocalAabbMax() + tree->getLocalAabbMin()) / 2);
  halfSize = FromBullet((tree->getLocalAabbMax() - tree->getLocalAabbMin()) / 2);
}

CollisionMesh::~CollisionMesh() = default;

void CollisionMesh::Add(Triangle triangle, int splitsLeft) {
  const auto edge = [&](size_t from) {
    return Distance(points[triangle[from]], points[triangle[(from + 1) % kCorners]]);
  };
  const size_t longest = std::ranges::max({size_t{0}, size_t{1}, size_t{2}}, {}, edge);
  // An edge of 40 becomes 20, then 10, after two splits. Ten levels of halving bound one triangle
  // to 1024 pieces.
  if (splitsLeft == 0 || !(edge(longest) > kLongestEdge)) {
    corners.insert(corners.end(), triangle.begin(), triangle.end());
    return;
  }
  // Rotating puts the longest edge first and keeps the winding.
  std::ranges::rotate(triangle, triangle.begin() + longest);
  const auto [from, to, opposite] = triangle;
  const auto middle = static_cast<uint32_t>(points.size());
  points.push_back((points[from] + points[to]) / 2);
  Add({from, middle, opposite}, splitsLeft - 1);
  Add({middle, to, opposite}, splitsLeft - 1);
}
