#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/base/Describe.h"
#include "engine/base/Math.h"

class btBvhTriangleMeshShape;
class btTriangleIndexVertexArray;

// Triangles that rays and bodies meet from both sides, sorted into a tree. Building takes about a millisecond for a
// thousand triangles, so colliders share it.
class CollisionMesh : public Asset, public std::enable_shared_from_this<CollisionMesh> {
 public:
  // Three indices a triangle. Triangles with an index beyond the points are left out.
  CollisionMesh(std::vector<Vec3> points, const std::vector<uint32_t>& indices);
  ~CollisionMesh() override;

  Vec3 Center() const { return center; }
  Vec3 HalfSize() const { return halfSize; }
  btBvhTriangleMeshShape* Tree() const { return tree.get(); }  // none without triangles

 private:
  using Triangle = std::array<uint32_t, 3>;

  void Add(Triangle triangle, int splitsLeft);

  std::vector<Vec3> points;
  std::vector<int> corners;
  Vec3 center;
  Vec3 halfSize;
  std::unique_ptr<btTriangleIndexVertexArray> triangles;
  std::unique_ptr<btBvhTriangleMeshShape> tree;
};
