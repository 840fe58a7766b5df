#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <map>
#include <utility>
#include <vector>

#include "engine/render/Mesh.h"

// Halves the long edges of a skinned mesh's triangles, so that cloth can bend there.
class ClothScissors {
 public:
  explicit ClothScissors(Mesh& mesh) : mesh(mesh) {}

  // Those triangles that have a corner of cloth.
  void Cut(const std::function<bool(std::uint32_t vertex)>& isCloth);

 private:
  bool IsLong(std::uint32_t a, std::uint32_t b) const;
  void CutTriangle(std::array<std::uint32_t, 3> corners, std::vector<std::uint32_t>& into);
  std::uint32_t Middle(std::uint32_t a, std::uint32_t b);

  Mesh& mesh;
  std::map<std::pair<std::uint32_t, std::uint32_t>, std::uint32_t> middles;
};
