#pragma once

#include <optional>
#include <span>
#include <vector>

#include "engine/render/Frustum.h"
#include "engine/render/Mesh.h"
#include "engine/render/TriangleSieve.h"

// Things whose middles are so far from a point, in metres.
struct Ring {
  Vec3 center;
  float from = 0;
  float to = kInfinity;
  float reach = kInfinity;  // no part of them lies farther off

  bool Holds(const Bounds& thing) const;
};

// Sorts the triangles of a large mesh that never moves into small clusters of neighbours that face the same way, so
// that a picture needs only those that are in view and turned towards it.
class TriangleClusters {
 public:
  // `Few` takes more unseen triangles along, for a third of the draw calls.
  enum class Runs { Tight, Few };

  TriangleClusters() = default;
  // Reorders the indices of that sub-mesh.
  TriangleClusters(Mesh& mesh, SubMesh subMesh);

  // Fills `ranges` with runs of indices that hold all that is seen. With an `eye`, back faces count as unseen. Runs
  // with little between them are joined, since a draw call costs more than a few triangles too many.
  void Select(const Frustum& frustum, std::optional<Vec3> eye, std::vector<SubMesh>& ranges, Runs runs = Runs::Tight,
              const Ring& ring = {}) const;

  // The same triangle by triangle: adds the corners of those that pass the sieve to `kept`, near ones first.
  void Sift(const Mesh& mesh, const ViewPoint& view, TriangleSieve::Surface surface, TriangleSieve& sieve,
            const Ring& ring, std::vector<std::uint32_t>& kept) const;

  // The distance to the first triangle that the ray meets, from either side, if that is below `nearest`. `firstIndex`
  // then becomes the triangle's.
  float Trace(const Mesh& mesh, const Ray& ray, float nearest, int* firstIndex = nullptr) const;

  // Adds the corners of the triangles whose boxes reach into that one.
  void AddWithin(const Bounds& box, const Mesh& mesh, std::vector<std::uint32_t>& corners) const;

 private:
  struct Cluster {
    SubMesh range;
    Bounds bounds;
    Bounds normals;
    int firstArea = 0;
  };

  void Split(const Mesh& mesh, std::span<const std::uint64_t> keys, int firstIndex);
  void PutLargestFirst(Mesh& mesh, Cluster& cluster);
  void JoinClosest(std::vector<SubMesh>& ranges, std::size_t most) const;

  std::vector<Cluster> clusters;
  std::vector<float> areas;  // of the triangles, in their order
  std::size_t mostRanges = 1;
  mutable std::vector<int> gaps;
  mutable std::vector<std::pair<float, const Cluster*>> byDepth;
};
