#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <utility>
#include <vector>

#include "engine/render/Mesh.h"

// Thinned forms of a mesh's sub-meshes. They use its own vertices, so only indices are added. The letters of signs stay
// whole while one can read them.
class MeshLevels {
 public:
  // Thinning across the seams between colours and between faces saves most, but leaves only the shape right. Where
  // somebody's face is kept, what is below it is thinned more.
  enum class Keep { Faces, Look, Shape };

  // Raise it when a mesh would be thinned in another way than before: packed forms then are made anew.
  static constexpr std::uint32_t kVersion = 3;

  // Reads what `Mesh::thinned` holds. Without that, it takes some ten milliseconds for a person.
  explicit MeshLevels(const Mesh& mesh);

  // For `Mesh::thinned`. Empty if the mesh isn't worth thinning.
  std::string ToBytes(const Mesh& mesh) const;

  // The mesh's own indices, followed by those of the thinned forms. To be asked for once.
  std::vector<std::uint32_t> TakeIndices() { return std::exchange(indices, {}); }
  // The simplest form that strays by at most `tolerance`, in the mesh's units, and whose faces stray by at most that
  // share of it.
  SubMesh Choose(int subMesh, float tolerance, Keep keep, float shareForFaces = 1) const;

 private:
  struct Level {
    SubMesh range;
    float error = 0;
    Keep keeps = Keep::Look;
  };

  bool Read(const Mesh& mesh, std::string bytes);
  void Thin(const Mesh& mesh, std::vector<Level>& levels);
  void ThinLead(const Mesh& mesh, std::span<const std::uint32_t> whole, float size, std::vector<Level>& levels);

  std::vector<std::uint32_t> indices;
  std::vector<std::vector<Level>> levelsOfSubMeshes;  // from full to thinnest
};
