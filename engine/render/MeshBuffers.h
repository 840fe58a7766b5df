#pragma once

#include <vector>

#include "engine/render/MeshLevels.h"
#include "engine/render/gl/Geometry.h"

// A mesh on the graphics card.
class MeshBuffers {
 public:
  // A vertex whose alpha is below this can be looked through.
  static constexpr float kOpaqueAlpha = 0.99f;

  explicit MeshBuffers(const Mesh& mesh);

  const gl::Geometry& Geometry() const { return geometry; }
  const MeshLevels& Levels() const { return levels; }
  bool IsSeeThrough(int subMesh) const { return seeThrough[subMesh]; }

 private:
  MeshLevels levels;
  gl::Geometry geometry;
  std::vector<bool> seeThrough;
};
