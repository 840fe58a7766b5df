/*
 * Packs a mesh's separate lists into one interleaved block of vertices and sends it, with the
 * indices of all levels of detail, to the graphics card. Vertex size and attribute layout both
 * depend on whether the mesh has a skin and have to agree. The levels are made first, because the
 * index data comes from them. At the end each sub-mesh is marked if it can be looked through.
 */
#include "engine/render/MeshBuffers.h"

#include <algorithm>
#include <cstddef>

namespace {

// The locations are those of content/shaders/include/Placement.glsl.
struct Vertex {
  Vec3 position;
  std::array<std::int8_t, 4> normal;
  std::array<std::uint16_t, 4> color;
  Vec2 uv;
  std::array<std::uint8_t, 4> bakedLight;
  std::array<std::uint8_t, 4> bones;
  std::array<std::uint16_t, 4> weights;
};

// Location, count of numbers, their type and their offset. The normal's fourth byte only fills up
// the space.
constexpr gl::Attribute kLayout[] = {{0, 3, gl::Number::Float, offsetof(Vertex, position)},
                                     {1, 3, gl::Number::SignedUnitByte, offsetof(Vertex, normal)},
                                     {2, 4, gl::Number::UnitShort, offsetof(Vertex, color)},
                                     {3, 2, gl::Number::Float, offsetof(Vertex, uv)},
                                     {4, 4, gl::Number::UnitByte, offsetof(Vertex, bakedLight)},
                                     {5, 4, gl::Number::Byte, offsetof(Vertex, bones)},
                                     {6, 4, gl::Number::UnitShort, offsetof(Vertex, weights)}};

// The skin comes last, so a mesh without one leaves it off.
std::size_t VertexSize(const Mesh& mesh) { return mesh.skin.empty() ? offsetof(Vertex, bones) : sizeof(Vertex); }

// Has to leave off the same fields as `VertexSize`: the last two attributes, 12 bytes of each
// vertex.
std::span<const gl::Attribute> LayoutOf(const Mesh& mesh) {
  constexpr std::size_t kSkinAttributes = 2;
  return std::span(kLayout).first(std::size(kLayout) - (mesh.skin.empty() ? kSkinAttributes : 0));
}

template <class Number>
std::array<Number, 4> Packed(Vec4 value) {
  const auto pack = [](float part) {
    // Clamped first, since a value beyond the type's range can't be cast. Adding half with the
    // sign rounds to the nearest: 0.5 as an unsigned byte is 127.5 + 0.5 = 128, and -1 as a signed
    // one is -127.
    const float scaled = Clamp(part, std::is_signed_v<Number> ? -1 : 0, 1) * std::numeric_limits<Number>::max();
    return static_cast<Number>(scaled + Sign(scaled) / 2);
  };
  return {pack(value.x), pack(value.y), pack(value.z), pack(value.w)};
}

template <class T>
T ValueAt(const std::vector<T>& values, std::size_t index, const T& missing = {}) {
  // An empty list gives `missing` for every vertex.
  return index < values.size() ? values[index] : missing;
}

Vertex VertexAt(const Mesh& mesh, std::size_t index) {
  const Vec3 normal = ValueAt(mesh.normals, index, Vec3::Up);
  const auto [bones, weights] = ValueAt(mesh.skin, index);
  return {mesh.positions[index],
          Packed<std::int8_t>({normal.x, normal.y, normal.z, 0}),
          Packed<std::uint16_t>(ValueAt(mesh.colors, index, {1, 1, 1, 1})),
          ValueAt(mesh.uvs, index),
          Packed<std::uint8_t>(ValueAt(mesh.bakedLight, index)),
          bones,
          Packed<std::uint16_t>({weights[0], weights[1], weights[2], weights[3]})};
}

}  // namespace

MeshBuffers::MeshBuffers(const Mesh& mesh)
    : levels(mesh), geometry(LayoutOf(mesh), VertexSize(mesh), gl::Usage::Static) {
  const std::size_t size = VertexSize(mesh);
  std::vector<std::byte> bytes(mesh.positions.size() * size);
  for (std::size_t index = 0; index < mesh.positions.size(); ++index) {
    const Vertex vertex = VertexAt(mesh, index);
    // Copies only the first `size` bytes, which cuts off bones and weights when there is no skin.
    std::copy_n(reinterpret_cast<const std::byte*>(&vertex), size, &bytes[index * size]);
  }
  geometry.SetVertices(bytes);
  // The ranges of the levels are places in this list, so it has to arrive whole and in order.
  geometry.SetIndices(levels.TakeIndices());

  const auto isClear = [&](std::uint32_t index) { return mesh.colors[index].w < kOpaqueAlpha; };
  for (const SubMesh& subMesh : mesh.subMeshes) {
    const auto corners = std::span(mesh.indices).subspan(subMesh.firstIndex, subMesh.indexCount);
    // One clear corner is enough. The test for empty colours must come first, as `isClear` reads
    // them unchecked.
    seeThrough.push_back(!mesh.colors.empty() && std::ranges::any_of(corners, isClear));
  }
}
