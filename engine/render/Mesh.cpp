/*
 * Builds the simple shapes, joins and splits meshes, and works out what follows from their vertex
 * lists. The shapes are all made of grids of quads. Whoever fills or changes the lists ends with
 * `Finish`, which derives bounds, normals and bone reaches and throws away the cached results.
 * Graphics buffers and patches are then made again when they are next asked for.
 */
#include "engine/render/Mesh.h"

#include <algorithm>
#include <array>
#include <map>

#include "engine/render/MeshBuffers.h"

namespace {

// A sphere thus has 17 * 33 = 561 vertices and 16 * 32 * 2 = 1024 triangles.
constexpr int kSphereRings = 16;
constexpr int kSphereSegments = 32;

// Lists that only one of two meshes has are filled up for the other.
template <class T>
void AppendValues(std::vector<T>& values, std::size_t count, const std::vector<T>& added, std::size_t addedCount,
                  const T& missing) {
  // If neither mesh has the list it stays empty, which the rest of the code reads as "none".
  // Otherwise, with 3 vertices without colours and 2 with them, the first resize adds 3 whites and
  // the insert the 2 others.
  if (values.empty() && added.empty()) return;
  values.resize(count, missing);
  values.insert(values.end(), added.begin(), added.end());
  values.resize(count + addedCount, missing);
}

// A grid of quads; `pointAt` is given u and v, which run right and down as seen from the front.
template <class PointAt>
void AddGrid(Mesh& mesh, int columns, int rows, PointAt pointAt) {
  // Indices count from the vertices that are already there, so several grids can go into one mesh.
  const auto first = static_cast<std::uint32_t>(mesh.positions.size());
  for (int row = 0; row <= rows; ++row) {
    for (int column = 0; column <= columns; ++column) {
      const Vec2 uv{static_cast<float>(column) / columns, static_cast<float>(row) / rows};
      mesh.uvs.push_back(uv);
      mesh.positions.push_back(pointAt(uv));
      // The last row and column only close the quads before them and begin none.
      if (row == rows || column == columns) continue;
      // With 32 columns a row has 33 vertices: in row 1, column 0, `top` is first + 33 and
      // `bottom` first + 66.
      const std::uint32_t top = first + row * (columns + 1) + column;
      const std::uint32_t bottom = top + columns + 1;
      mesh.indices.insert(mesh.indices.end(), {top, top + 1, bottom, top + 1, bottom + 1, bottom});
    }
  }
}

void AddSquare(Mesh& mesh, Quat turn, float offset) {
  // v runs down, so y falls as it grows. The square faces -z before it is turned, hence the
  // negative offset.
  AddGrid(mesh, 1, 1, [&](Vec2 uv) { return turn * Vec3{uv.x - 0.5f, 0.5f - uv.y, -offset}; });
}

void AddCube(Mesh& mesh) {
  // Four turns make the sides, two the top and bottom. Each side has its own four corners, 24 in
  // all, so that `SmoothNormals` leaves the edges sharp.
  for (const Vec3 angles : {Vec3{0, 0, 0}, {0, 90, 0}, {0, 180, 0}, {0, 270, 0}, {90, 0, 0}, {-90, 0, 0}}) {
    AddSquare(mesh, Quat::Euler(angles), 0.5f);
  }
}

void AddSphere(Mesh& mesh) {
  AddGrid(mesh, kSphereSegments, kSphereRings,
          [](Vec2 uv) { return Quat::Euler(uv.y * 180 - 90, uv.x * -360, 0) * Vec3::Forward / 2; });
  // Set here because the first and last columns lie at the same points but are separate vertices;
  // `SmoothNormals` would give them different normals and show a seam.
  for (const Vec3 position : mesh.positions) mesh.normals.push_back(Normalize(position));
}

std::vector<Vec3> SmoothNormals(const Mesh& mesh) {
  std::vector<Vec3> normals(mesh.positions.size());
  for (std::size_t first = 0; first + 2 < mesh.indices.size(); first += 3) {
    const std::uint32_t* corners = &mesh.indices[first];
    const Vec3 origin = mesh.positions[corners[0]];
    // Both edges have length 1, so the size of a triangle doesn't count, only the sine of the
    // angle at its first corner.
    const Vec3 normal =
        Cross(Normalize(mesh.positions[corners[1]] - origin), Normalize(mesh.positions[corners[2]] - origin));
    for (int corner = 0; corner < 3; ++corner) normals[corners[corner]] += normal;
  }
  for (Vec3& normal : normals) normal = Normalize(normal);
  return normals;
}

}  // namespace

BoneWeights BoneWeights::Of(std::vector<std::pair<float, std::uint8_t>> shares) {
  // Strongest first, so that the cut to four slots below drops the weakest. The pairs compare by
  // weight, then by bone.
  std::ranges::sort(shares, std::greater());
  BoneWeights result;
  shares.resize(std::min(shares.size(), result.bones.size()));
  float sum = 0;
  for (const auto& [weight, bone] : shares) sum += weight;
  for (std::size_t slot = 0; slot < shares.size(); ++slot) {
    result.bones[slot] = shares[slot].second;
    // The remaining weights are scaled up to 1: of 0.4, 0.3, 0.2, 0.06 and 0.04 the last goes, and
    // the first becomes 0.4 / 0.96, about 0.417. If all are 0 they stay 0 rather than being
    // divided by 0.
    result.weights[slot] = sum > 0 ? shares[slot].first / sum : 0;
  }
  return result;
}

std::shared_ptr<Mesh> Mesh::Load(const std::string& shape) {
  auto mesh = std::make_shared<Mesh>();
  mesh->name = shape;
  if (shape == "Quad") {
    AddSquare(*mesh, Quat(), 0);
  } else if (shape == "Cube") {
    AddCube(*mesh);
  } else if (shape == "Sphere") {
    AddSphere(*mesh);
  } else {
    return nullptr;
  }
  mesh->Finish();
  return mesh;
}

void Mesh::Finish() {
  if (subMeshes.empty()) subMeshes.push_back({0, static_cast<int>(indices.size())});
  if (normals.empty()) normals = SmoothNormals(*this);

  bounds = {};
  for (const Vec3 position : positions) bounds.Include(position);

  // -1 remains for bones that move nothing.
  boneReaches.assign(bindPoses.size(), -1);
  for (std::size_t vertex = 0; vertex < skin.size(); ++vertex) {
    for (std::size_t slot = 0; slot < skin[vertex].bones.size(); ++slot) {
      const std::size_t bone = skin[vertex].bones[slot];
      // Unused slots hold bone 0 with weight 0; without this test bone 0 would seem to reach every
      // such vertex.
      if (skin[vertex].weights[slot] <= 0 || bone >= bindPoses.size()) continue;
      boneReaches[bone] = std::max(boneReaches[bone], Length(bindPoses[bone].TransformPoint(positions[vertex])));
    }
  }
  const auto shrink = [](auto&... lists) { (lists.shrink_to_fit(), ...); };
  shrink(positions, normals, colors, bakedLight, uvs, skin, indices);
  // `thinned` goes too, so bytes that belong to the mesh must be set after this call.
  thinned.reset();
  buffers.reset();
  skirt.reset();
  softJoints.reset();
  patches.clear();
}

void Mesh::Append(const Mesh& other) {
  // Taken before `positions` grows: the filling of the lists and the shift of the indices both
  // need the old count.
  const std::size_t count = positions.size();
  const std::size_t added = other.positions.size();
  AppendValues(normals, count, other.normals, added, Vec3::Up);
  AppendValues(colors, count, other.colors, added, Vec4{1, 1, 1, 1});
  AppendValues(bakedLight, count, other.bakedLight, added, {});
  AppendValues(uvs, count, other.uvs, added, {});
  AppendValues(skin, count, other.skin, added, {});
  positions.insert(positions.end(), other.positions.begin(), other.positions.end());

  const int firstIndex = static_cast<int>(indices.size());
  for (const std::uint32_t index : other.indices) indices.push_back(static_cast<std::uint32_t>(count + index));
  for (const SubMesh& subMesh : other.subMeshes) {
    subMeshes.push_back({firstIndex + subMesh.firstIndex, subMesh.indexCount});
  }
}

std::shared_ptr<Mesh> Mesh::Part(const std::function<bool(std::size_t)>& keeps) const {
  constexpr auto kDropped = static_cast<std::uint32_t>(-1);
  auto part = std::make_shared<Mesh>();
  std::vector<std::uint32_t> places(positions.size(), kDropped);
  const auto take = [](const auto& from, auto& to, std::size_t vertex) {
    if (!from.empty()) to.push_back(from[vertex]);
  };
  for (std::size_t vertex = 0; vertex < positions.size(); ++vertex) {
    if (!keeps(vertex)) continue;
    // The new number is the count before the vertex is added. If 2, 5 and 7 are kept, they become
    // 0, 1 and 2.
    places[vertex] = static_cast<std::uint32_t>(part->positions.size());
    take(positions, part->positions, vertex);
    take(normals, part->normals, vertex);
    take(colors, part->colors, vertex);
    take(bakedLight, part->bakedLight, vertex);
    take(uvs, part->uvs, vertex);
    take(skin, part->skin, vertex);
  }
  for (const SubMesh& subMesh : subMeshes) {
    const auto first = static_cast<int>(part->indices.size());
    for (int corner = subMesh.firstIndex; corner < subMesh.firstIndex + subMesh.indexCount; corner += 3) {
      const std::array triangle{places[indices[corner]], places[indices[corner + 1]], places[indices[corner + 2]]};
      if (std::ranges::count(triangle, kDropped) > 0) continue;
      part->indices.insert(part->indices.end(), triangle.begin(), triangle.end());
    }
    // Added even if no triangle is left, so that sub-meshes keep their numbers.
    part->subMeshes.push_back({first, static_cast<int>(part->indices.size()) - first});
  }
  part->name = name;
  // All bones are kept, since the copied skin still uses their numbers, and they must be there
  // before `Finish` measures the reaches.
  part->bindPoses = bindPoses;
  part->mayBeThinned = mayBeThinned;
  part->Finish();
  return part;
}

MeshBuffers& Mesh::Buffers() const {
  if (!buffers) buffers = std::make_shared<MeshBuffers>(*this);
  return *buffers;
}

std::span<const Bounds> Mesh::Patches() const {
  constexpr float kSide = 4;
  if (!patches.empty()) return patches;
  const Vec3 size = bounds.Size();
  // Less than 8 along every axis isn't worth splitting.
  if (std::max({size.x, size.y, size.z}) < kSide * 2) {
    patches.push_back(bounds);
    return patches;
  }
  std::map<std::array<int, 3>, Bounds> cells;
  for (auto corner = indices.begin(); corner != indices.end(); corner += 3) {
    Bounds triangle;
    for (int i = 0; i < 3; ++i) triangle.Include(positions[corner[i]]);
    // A triangle belongs to the cell of its centre, but the box holds all of it, so boxes may
    // overlap. `floor` keeps -0.25 and 0.25 in different cells, where a plain cast would join
    // them.
    const Vec3 cell = triangle.Center() / kSide;
    cells[{ToInt(std::floor(cell.x)), ToInt(std::floor(cell.y)), ToInt(std::floor(cell.z))}].Include(triangle);
  }
  for (const auto& [cell, box] : cells) patches.push_back(box);
  return patches;
}
