#include "engine/physics/CollisionMesh.h"

#include <BulletCollision/CollisionShapes/btBvhTriangleMeshShape.h>
#include <BulletCollision/CollisionShapes/btTriangleIndexVertexArray.h>

#include <algorithm>
#include <span>
#include <utility>

#include "engine/physics/BulletMath.h"

namespace {

constexpr size_t kCorners = 3;

}  // namespace

CollisionMesh::CollisionMesh(std::vector<Vec3> allPoints, const std::vector<uint32_t>& indices)
    : points(std::move(allPoints)) {
  corners.reserve(indices.size());
  for (size_t first = 0; first + kCorners <= indices.size(); first += kCorners) {
    const auto triangle = std::span(indices).subspan(first, kCorners);
    if (std::ranges::max(triangle) < points.size()) corners.insert(corners.end(), triangle.begin(), triangle.end());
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
