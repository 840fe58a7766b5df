/*
 * Gathers vertices and 32-bit indices in shared arrays and cuts the indices into runs, one for
 * each call of `Use`. The methods that add shapes write the indices first, offset by the number of
 * vertices so far, and append the vertices afterwards; the other way round the offsets would point
 * past them.
 */
#include "engine/render/TriangleList.h"

void TriangleList::Use(const Material& material) { runs.push_back({&material, static_cast<int>(indices.size()), 0}); }

void TriangleList::AddIndex(std::size_t index) {
  // Before the first `Use` there is no run to count the index, so it is dropped.
  if (runs.empty()) return;
  indices.push_back(static_cast<std::uint32_t>(index));
  ++runs.back().indexCount;
}

void TriangleList::AddQuad(const std::array<TriangleVertex, 4>& corners) {
  constexpr std::uint32_t kTwoTriangles[] = {0, 1, 2, 0, 2, 3};
  Add(corners, kTwoTriangles);
}

void TriangleList::AddFan(std::span<const TriangleVertex> corners) {
  // Five corners give (0, 1, 2), (0, 2, 3) and (0, 3, 4); fewer than three give no triangle.
  for (std::size_t corner = 2; corner < corners.size(); ++corner) {
    for (const std::size_t index : {std::size_t{0}, corner - 1, corner}) AddIndex(vertices.size() + index);
  }
  vertices.insert(vertices.end(), corners.begin(), corners.end());
}

void TriangleList::Add(std::span<const TriangleVertex> newVertices, std::span<const std::uint32_t> newIndices) {
  for (const std::uint32_t index : newIndices) AddIndex(vertices.size() + index);
  vertices.insert(vertices.end(), newVertices.begin(), newVertices.end());
}

void TriangleList::AddStrip(std::span<const TriangleVertex> pairs) {
  // Six vertices give quads at 0 and 2. Adding 3 on the left avoids `size() - 3`, which would wrap
  // around for short spans.
  for (std::size_t left = 0; left + 3 < pairs.size(); left += 2) {
    for (const std::size_t corner : {0, 2, 1, 1, 2, 3}) AddIndex(vertices.size() + left + corner);
  }
  vertices.insert(vertices.end(), pairs.begin(), pairs.end());
}

void TriangleList::Clear() {
  vertices.clear();
  indices.clear();
  runs.clear();
}
