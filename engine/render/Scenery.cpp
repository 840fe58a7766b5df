#include "engine/render/Scenery.h"

#include "engine/model/ModelFile.h"
#include "engine/render/DrawList.h"
#include "engine/render/MeshBuffers.h"

namespace {

// Takes the water out of the glass. Its shader knows it by the same signs.
Mesh WaterOf(Mesh& glass) {
  Mesh water = glass;
  water.indices.clear();
  if (glass.colors.empty() || glass.normals.empty()) return water;
  std::vector<std::uint32_t> panes;
  const auto isWater = [&](std::uint32_t corner) {
    const Vec4 color = glass.colors[corner];
    return color.w >= MeshBuffers::kOpaqueAlpha && glass.normals[corner].y > 0.98f && color.z > color.x * 2;
  };
  for (auto corner = glass.indices.begin(); corner != glass.indices.end(); corner += 3) {
    std::vector<std::uint32_t>& kind = isWater(*corner) ? water.indices : panes;
    kind.insert(kind.end(), corner, corner + 3);
  }
  glass.indices = std::move(panes);
  return water;
}

// Panes that can be looked through are drawn late and blended; the rest of the glass hides what is behind it.
void SplitOffSeeThrough(Mesh& mesh) {
  if (mesh.colors.empty()) return;
  std::vector<std::uint32_t> opaque;
  std::vector<std::uint32_t> clear;
  for (auto corner = mesh.indices.begin(); corner != mesh.indices.end(); corner += 3) {
    std::vector<std::uint32_t>& kind = mesh.colors[*corner].w < MeshBuffers::kOpaqueAlpha ? clear : opaque;
    kind.insert(kind.end(), corner, corner + 3);
  }
  const int split = static_cast<int>(opaque.size());
  mesh.subMeshes = {{0, split}, {split, static_cast<int>(clear.size())}};
  std::ranges::copy(clear, std::ranges::copy(opaque, mesh.indices.begin()).out);
}

Mesh MeshOf(ModelFile::Part part, const ModelFile::Node& node) {
  Mesh mesh;
  mesh.positions = std::move(part.positions);
  mesh.normals = std::move(part.normals);
  mesh.colors = std::move(part.colors);
  mesh.bakedLight = std::move(part.lampLight);
  mesh.indices = std::move(part.indices);
  const Mat4 placement = Mat4::Compose(node.position, node.rotation, node.scale);
  if (placement != Mat4()) {
    for (Vec3& position : mesh.positions) position = placement.TransformPoint(position);
    for (Vec3& normal : mesh.normals) normal = node.rotation * normal;
  }
  return mesh;
}

}  // namespace

OrderedMap<std::string, Mesh> SurfacesOf(const ModelFile& file) {
  OrderedMap<std::string, Mesh> surfaces;
  for (const ModelFile::Node& node : file.nodes) {
    if (node.shape == ModelFile::kNone || node.hidden || node.IsCollision()) continue;
    for (const ModelFile::Part& part : file.shapes[node.shape].parts)
      surfaces[part.material].Append(MeshOf(part, node));
  }
  return surfaces;
}

void Scenery::Build(const ModelFile& file) {
  for (auto& [surface, mesh] : SurfacesOf(file)) {
    if (surface == "glass") {
      Add(WaterOf(mesh), Material::ForSurface(surface), Moves::Yes);
      SplitOffSeeThrough(mesh);
    }
    Add(std::move(mesh), Material::ForSurface(surface));
  }
}

void Scenery::Add(Mesh mesh, std::shared_ptr<Material> material, Moves moves) {
  if (mesh.indices.empty()) return;
  Piece& piece = pieces.emplace_back(Piece{std::move(mesh), {}, moves});
  piece.mesh.mayBeThinned = false;
  piece.mesh.Finish();
  for (const SubMesh subMesh : piece.mesh.subMeshes) piece.clusters.emplace_back(piece.mesh, subMesh);
  bounds.Include(piece.mesh.LocalBounds());
  sharedMaterials.push_back(std::move(material));
}

float Scenery::Trace(const Ray& ray, float length) const {
  for (const Piece& piece : pieces) {
    for (const TriangleClusters& clusters : piece.clusters) length = clusters.Trace(piece.mesh, ray, length);
  }
  return length;
}

void Scenery::Submit(DrawList& list) {
  for (std::size_t index = 0; index < pieces.size(); ++index) {
    const Piece& piece = pieces[index];
    for (std::size_t subMesh = 0; subMesh < piece.clusters.size(); ++subMesh) {
      list.AddScenery(piece.mesh, static_cast<int>(subMesh), piece.clusters[subMesh], *sharedMaterials[index],
                      piece.moves == Moves::Yes);
    }
  }
}
