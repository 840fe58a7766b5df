/*
 * Refines a skinned mesh in place: `Cut` rebuilds the index list, one submesh after the other, and
 * splits triangles that touch cloth wherever a side is too long. New vertices are appended, so old
 * indices stay valid. `middles` remembers the vertex made for each edge, so that triangles sharing
 * an edge share its middle and the cloth doesn't tear there. Each call halves an edge at most
 * once, however long it is.
 */
#include "engine/render/ClothScissors.h"

#include <algorithm>

namespace {

BoneWeights HalfWay(const BoneWeights& a, const BoneWeights& b) {
  std::vector<std::pair<float, std::uint8_t>> shares;
  for (const BoneWeights* end : {&a, &b}) {
    for (std::size_t slot = 0; slot < end->bones.size(); ++slot) {
      const std::uint8_t bone = end->bones[slot];
      const auto known = std::ranges::find(shares, bone, &std::pair<float, std::uint8_t>::second);
      if (known == shares.end()) {
        shares.emplace_back(end->weights[slot], bone);
      } else {
        // A bone that moves both ends gets one summed share. Ends with bone 3 at 1, and bones 3
        // and 7 at 0.5 each, give 1.5 and 0.5, so bone 3 counts three times as much.
        known->first += end->weights[slot];
      }
    }
  }
  return BoneWeights::Of(std::move(shares));
}

}  // namespace

void ClothScissors::Cut(const std::function<bool(std::uint32_t vertex)>& isCloth) {
  std::vector<std::uint32_t> finer;
  for (SubMesh& subMesh : mesh.subMeshes) {
    const int first = static_cast<int>(finer.size());
    for (int corner = subMesh.firstIndex; corner < subMesh.firstIndex + subMesh.indexCount; corner += 3) {
      const std::array triangle{mesh.indices[corner], mesh.indices[corner + 1], mesh.indices[corner + 2]};
      // Asked only about vertices of the old index list, never about middles, which go into
      // `finer` alone.
      if (std::ranges::any_of(triangle, isCloth)) {
        CutTriangle(triangle, finer);
      } else {
        finer.insert(finer.end(), triangle.begin(), triangle.end());
      }
    }
    // Written after the loop, which still reads the old range. The old indices, too, are needed
    // until the last submesh is done.
    subMesh = {first, static_cast<int>(finer.size()) - first};
  }
  mesh.indices = std::move(finer);
}

bool ClothScissors::IsLong(std::uint32_t a, std::uint32_t b) const {
  constexpr float kFinest = 0.1f;
  // An edge of 0.3 is cut into two of 0.15, which would count as long again in another call.
  return Distance(mesh.positions[a], mesh.positions[b]) > kFinest;
}

void ClothScissors::CutTriangle(std::array<std::uint32_t, 3> corners, std::vector<std::uint32_t>& into) {
  const auto isLong = [&](int side) { return IsLong(corners[side], corners[(side + 1) % 3]); };
  const int count = isLong(0) + isLong(1) + isLong(2);
  // Turned so that a single long side is the first, and a single short one the last.
  for (int turns = 0; turns < 2 && ((count == 1 && !isLong(0)) || (count == 2 && isLong(2))); ++turns) {
    // Turning the corners keeps their winding, so the triangle still faces the same way. If only
    // side c-a is long, two turns make it the first.
    std::ranges::rotate(corners, corners.begin() + 1);
  }
  const auto [a, b, c] = corners;
  const auto add = [&](std::initializer_list<std::uint32_t> triangles) { into.insert(into.end(), triangles); };
  if (count == 0) {
    add({a, b, c});
  } else if (count == 1) {
    const std::uint32_t ab = Middle(a, b);
    add({a, ab, c, ab, b, c});
  } else if (count == 2) {
    const std::uint32_t ab = Middle(a, b);
    const std::uint32_t bc = Middle(b, c);
    // Cuts off the corner at b, then splits the remaining four-sided piece along a-bc.
    add({ab, b, bc, a, ab, bc, a, bc, c});
  } else {
    const std::uint32_t ab = Middle(a, b);
    const std::uint32_t bc = Middle(b, c);
    const std::uint32_t ca = Middle(c, a);
    add({a, ab, ca, ab, b, bc, ca, bc, c, ab, bc, ca});
  }
}

std::uint32_t ClothScissors::Middle(std::uint32_t a, std::uint32_t b) {
  // The smaller index comes first in the key, so edges 3-7 and 7-3 find the same middle. The new
  // index is the vertex count before anything is appended.
  const auto [known, isNew] = middles.try_emplace(std::minmax(a, b), mesh.positions.size());
  if (isNew) {
    const auto add = [&](auto& values) {
      // An attribute that the mesh lacks stays empty; the others grow in step with the positions.
      if (!values.empty()) values.push_back((values[a] + values[b]) * 0.5f);
    };
    add(mesh.positions);
    add(mesh.normals);
    add(mesh.colors);
    add(mesh.bakedLight);
    add(mesh.uvs);
    // The mean of two unit normals is shorter than 1: about 0.71 if they stand at right angles.
    // Normals and skin must be there, as they are used unchecked.
    mesh.normals.back() = Normalize(mesh.normals.back());
    mesh.skin.push_back(HalfWay(mesh.skin[a], mesh.skin[b]));
  }
  return known->second;
}
