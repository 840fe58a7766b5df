/*
 * Joins triangles that touch into islands, then cuts the mesh into one part for each square of the
 * ground that holds an island. The first part replaces the renderer's own mesh, and the others get
 * new renderers with the same settings.
 */
#include "engine/render/Neighbourhoods.h"

#include <meshoptimizer.h>

#include <map>
#include <numeric>

#include "engine/render/MeshRenderer.h"
#include "engine/scene/SceneObject.h"

namespace {

// For each vertex one that stands for all that triangles connect with it.
std::vector<std::uint32_t> IslandsOf(const Mesh& mesh) {
  // Where the paint or the normal changes, vertices lie in the same place.
  std::vector<std::uint32_t> corners(mesh.indices.size());
  // Gives all vertices at one position the same index, so that triangles on both sides of a seam
  // count as connected.
  meshopt_generateShadowIndexBuffer(corners.data(), mesh.indices.data(), corners.size(), mesh.positions.data(),
                                    mesh.positions.size(), sizeof(Vec3), sizeof(Vec3));
  std::vector<std::uint32_t> islands(mesh.positions.size());
  std::iota(islands.begin(), islands.end(), 0u);
  const auto islandOf = [&](std::uint32_t vertex) {
    while (islands[vertex] != vertex) vertex = islands[vertex] = islands[islands[vertex]];
    return vertex;
  };
  for (std::size_t first = 0; first < corners.size(); first += 3) {
    for (const std::size_t other : {first + 1, first + 2}) islands[islandOf(corners[other])] = islandOf(corners[first]);
  }
  // Vertices that lost their place to another one at the same position were never linked, so they
  // take its island here.
  for (std::size_t place = 0; place < corners.size(); ++place) islands[mesh.indices[place]] = islandOf(corners[place]);
  return islands;
}

}  // namespace

void SplitIntoNeighbourhoods(MeshRenderer& renderer, float metres) {
  // Keeps the whole mesh alive once the first part has taken its place in the renderer.
  const std::shared_ptr<Mesh> whole = renderer.mesh;
  const Vec3 size = whole->LocalBounds().Size();
  if (std::max(size.x, size.z) < metres) return;

  const std::vector<std::uint32_t> islands = IslandsOf(*whole);
  const auto squareOf = [&](std::size_t vertex) {
    // The island's vertex decides, not the vertex's own place, so nothing is cut at a border. With
    // squares of 50 metres, x = -10 falls in square -1.
    const Vec3 place = whole->positions[islands[vertex]] / metres;
    return std::pair(std::floor(place.x), std::floor(place.z));
  };
  std::map<std::pair<float, float>, std::shared_ptr<Mesh>> squares;
  for (const std::uint32_t vertex : whole->indices) squares.try_emplace(squareOf(vertex));
  for (auto& [square, mesh] : squares) {
    mesh = whole->Part([&](std::size_t vertex) { return squareOf(vertex) == square; });
    MeshRenderer& part = mesh == squares.begin()->second ? renderer : renderer.Object().Add<MeshRenderer>();
    part.mesh = mesh;
    part.sharedMaterials = renderer.sharedMaterials;
    part.castShadows = renderer.castShadows;
    part.mayBeSubject = false;
  }
}
