#include "engine/render/MeshLevels.h"

#include <meshoptimizer.h>

#include <array>
#include <future>

namespace {

constexpr int kFewestWorthThinning = 300 * 3;
constexpr float kLeastSaving = 0.85f;
// At this share of a pixel nobody sees a colour or a normal that belongs to the other side of a seam.
constexpr float kSeamTolerance = 0.4f;

struct Step {
  float error;  // as a share of the mesh's size
  MeshLevels::Keep keeps;
  // All vertices in a cube of twice that size become one. That thins a mesh of many loose pieces, where edges can't
  // collapse.
  bool onGrid = false;
};

constexpr Step kSteps[] = {{0.001f, MeshLevels::Keep::Look},      {0.002f, MeshLevels::Keep::Look},
                           {0.0035f, MeshLevels::Keep::Look},     {0.005f, MeshLevels::Keep::Look, true},
                           {0.007f, MeshLevels::Keep::Look},      {0.008f, MeshLevels::Keep::Shape},
                           {0.01f, MeshLevels::Keep::Look, true}, {0.02f, MeshLevels::Keep::Shape},
                           {0.02f, MeshLevels::Keep::Look, true}, {0.025f, MeshLevels::Keep::Look, true},
                           {0.03f, MeshLevels::Keep::Look, true}, {0.04f, MeshLevels::Keep::Look, true},
                           {0.06f, MeshLevels::Keep::Look, true}};

}  // namespace

MeshLevels::MeshLevels(const Mesh& mesh) : indices(mesh.indices) {
  for (const SubMesh& subMesh : mesh.subMeshes) {
    std::vector<Level>& levels = levelsOfSubMeshes.emplace_back(1, Level{subMesh});
    if (mesh.mayBeThinned && subMesh.indexCount >= kFewestWorthThinning) Thin(mesh, levels);
  }
}

void MeshLevels::Thin(const Mesh& mesh, std::vector<Level>& levels) {
  const float* points = &mesh.positions[0].x;
  const std::size_t pointCount = mesh.positions.size();
  const float size = meshopt_simplifyScale(points, pointCount, sizeof(Vec3));
  const auto first = indices.begin() + levels[0].range.firstIndex;
  const std::vector<std::uint32_t> whole(first, first + levels[0].range.indexCount);
  // Neighbours come one after the other, so that a corner is worked out once for all of them.
  meshopt_optimizeVertexCache(&*first, whole.data(), whole.size(), pointCount);
  std::vector<std::uint32_t> collapsed = whole;

  // A mission's first picture waits for this. Those on a grid all begin with the whole mesh, so other threads make them.
  const auto thinOnGrid = [&](float error) {
    std::vector<std::uint32_t> form(whole.size());
    form.resize(meshopt_simplifySloppy(form.data(), whole.data(), whole.size(), points, pointCount, sizeof(Vec3), 0,
                                       error * 2, nullptr));
    return form;
  };
  std::array<std::future<std::vector<std::uint32_t>>, std::size(kSteps)> onGrid;
  for (std::size_t i = 0; i < onGrid.size(); ++i) {
    if (kSteps[i].onGrid) onGrid[i] = std::async(std::launch::async, thinOnGrid, kSteps[i].error);
  }

  for (std::size_t i = 0; i < onGrid.size(); ++i) {
    const Step& step = kSteps[i];
    std::vector<std::uint32_t> gridded;
    if (step.keeps == Keep::Shape) {
      meshopt_generateShadowIndexBuffer(collapsed.data(), collapsed.data(), collapsed.size(), points, pointCount,
                                        sizeof(Vec3), sizeof(Vec3));
    }
    if (step.onGrid) {
      gridded = onGrid[i].get();
    } else {
      collapsed.resize(meshopt_simplify(collapsed.data(), collapsed.data(), collapsed.size(), points, pointCount,
                                        sizeof(Vec3), 0, step.error, 0, nullptr));
    }
    std::vector<std::uint32_t>& form = step.onGrid ? gridded : collapsed;
    if (form.empty()) return;
    if (form.size() > levels.back().range.indexCount * kLeastSaving) continue;
    meshopt_optimizeVertexCache(form.data(), form.data(), form.size(), pointCount);
    levels.push_back(
        {{static_cast<int>(indices.size()), static_cast<int>(form.size())}, step.error * size, step.keeps});
    indices.insert(indices.end(), form.begin(), form.end());
  }
}

SubMesh MeshLevels::Choose(int subMesh, float tolerance, Keep keep) const {
  SubMesh chosen;
  for (const Level& level : levelsOfSubMeshes[subMesh]) {
    const bool seamsShow = keep == Keep::Look && level.keeps == Keep::Shape;
    if (level.error <= (seamsShow ? tolerance * kSeamTolerance : tolerance)) chosen = level.range;
  }
  return chosen;
}
