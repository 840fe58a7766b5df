// What is done to the mesh of somebody's clothes so that it can hang.
#include <algorithm>
#include <array>
#include <cmath>
#include <map>

#include "engine/render/SkirtNet.h"
#include "engine/render/SkirtPattern.h"
#include "engine/render/Worn.h"

namespace {

constexpr float kDarkInside = 0.65f;

bool IsShadeOf(Vec4 color, Vec4 other) {
  constexpr float kDeepest = 0.35f;
  constexpr float kSameHue = 0.04f;
  const Vec3 dark = color.Xyz(), light = other.Xyz();
  const float share = (dark.x + dark.y + dark.z) / std::max(light.x + light.y + light.z, kTinyLength);
  return share > kDeepest && share < 1 && Length(dark - light * share) < kSameHue * Length(light);
}

// Trousers would come through the fold in the lap of whoever sits in a coat.
void DeepenLap(Mesh& mesh) {
  constexpr Vec2 kBetween{0.76f, 1.04f};  // crotch and waistband: eyes have places in the same strip of the picture
  constexpr float kAsDeep = 0.75f;
  for (std::size_t vertex = 0; vertex < mesh.positions.size(); ++vertex) {
    const Vec2 uv = mesh.uvs[vertex];
    Vec3 place = mesh.positions[vertex];
    if (place.y < kBetween.x || place.y > kBetween.y || std::abs(place.x) > Worn::kHalfAsWide ||
        !Worn::IsTrousers(uv)) {
      continue;
    }
    place.z *= kAsDeep;
    mesh.positions[vertex] = place;
  }
}

// Like a cape with a lining of its own colour, whose two sides lie close together. A few places tell.
bool HasTwoSides(const Mesh& mesh, const std::vector<bool>& hangs) {
  constexpr std::size_t kStep = 12;
  constexpr float kThickest = 0.03f;
  constexpr float kOpposite = -0.7f;
  int looked = 0;
  int found = 0;
  for (std::size_t vertex = 0; vertex < hangs.size(); vertex += kStep) {
    if (!hangs[vertex]) continue;
    ++looked;
    for (std::size_t other = 0; other < hangs.size(); ++other) {
      const bool isOpposite = hangs[other] && Dot(mesh.normals[other], mesh.normals[vertex]) < kOpposite;
      if (!isOpposite || Distance(mesh.positions[other], mesh.positions[vertex]) > kThickest) continue;
      ++found;
      break;
    }
  }
  return 4 * found > 3 * looked;  // a hem that turns up has some, too
}

}  // namespace

// Its valleys are painted darker. Where the mesh was made with few faces, that shade may end at an edge, in a straight
// line across the thighs: there all take the lightest.
void SkirtPattern::JoinShades() {
  std::map<std::array<float, 3>, std::vector<std::size_t>> corners;
  for (std::size_t vertex = 0; vertex < mesh.positions.size(); ++vertex) {
    const Vec3 place = mesh.positions[vertex];
    if (Worn::IsSkirt(mesh.uvs[vertex])) corners[{place.x, place.y, place.z}].push_back(vertex);
  }
  for (const auto& [place, vertices] : corners) {
    for (const std::size_t vertex : vertices) {
      for (const std::size_t other : vertices) {
        if (IsShadeOf(mesh.colors[vertex], mesh.colors[other])) mesh.colors[vertex] = mesh.colors[other];
      }
    }
  }
}

// Where a hem turns up or cloth folds over, one sees its other side.
void SkirtPattern::Line(const std::vector<bool>& hangs) {
  if (HasTwoSides(mesh, hangs)) return;
  constexpr std::uint32_t kNone = 0;
  std::vector<std::uint32_t> insides(mesh.positions.size(), kNone);
  const auto insideOf = [&](std::uint32_t vertex) {
    if (insides[vertex] != kNone) return insides[vertex];
    mesh.positions.push_back(Vec3(mesh.positions[vertex]));
    mesh.normals.push_back(-mesh.normals[vertex]);
    const Vec4 color = mesh.colors[vertex];
    mesh.colors.push_back({color.x * kDarkInside, color.y * kDarkInside, color.z * kDarkInside, color.w});
    mesh.uvs.push_back(Worn::kSmooth);
    mesh.skin.push_back(BoneWeights(mesh.skin[vertex]));
    return insides[vertex] = static_cast<std::uint32_t>(mesh.positions.size() - 1);
  };
  // In the lap of one who falls, one sees up to his waist.
  constexpr float kHighest = 1.2f;
  const auto isOuter = [&](std::uint32_t vertex) {
    const Vec3 place = mesh.positions[vertex];
    const bool isAtWaist = place.y < kHighest && std::abs(place.x) < Worn::kHalfAsWide;
    return (hangs[vertex] || isAtWaist) && (Worn::IsSkirt(mesh.uvs[vertex]) || Worn::IsTrunk(mesh.uvs[vertex]));
  };
  const std::size_t count = mesh.indices.size();
  for (std::size_t first = 0; first < count; first += 3) {
    const std::array triangle{mesh.indices[first], mesh.indices[first + 2], mesh.indices[first + 1]};
    if (!std::ranges::all_of(triangle, isOuter)) continue;
    for (const std::uint32_t corner : triangle) mesh.indices.push_back(insideOf(corner));
  }
  mesh.subMeshes.back().indexCount += static_cast<int>(mesh.indices.size() - count);
}

// Whoever stands shows nothing of what closes it inside, which was made as dark as a hollow. Where a hem turns up it
// would look like one: so it takes the colour of the outside.
void SkirtPattern::LightenInside(const std::vector<bool>& hangs, const SkirtNet& net) {
  constexpr float kInside = 0.9f;
  Vec3 outside;
  float count = 0;
  for (std::size_t vertex = 0; vertex < mesh.positions.size(); ++vertex) {
    if (!hangs[vertex] || !Worn::IsSkirt(mesh.uvs[vertex])) continue;
    outside += mesh.colors[vertex].Xyz();
    ++count;
  }
  const Vec3 shaded = outside * (kDarkInside / std::max(count, 1.0f));
  for (std::size_t vertex = 0; vertex < mesh.positions.size(); ++vertex) {
    const Vec3 place = mesh.positions[vertex];
    if (!hangs[vertex] || !Worn::IsPlain(mesh.uvs[vertex]) || net.GirthAt(place.y).OutOf(place) > kInside) continue;
    mesh.colors[vertex] = {shaded.x, shaded.y, shaded.z, mesh.colors[vertex].w};
  }
}

// Cuts a coat open down its front. The cloth over its middle belongs to one half, and lies on the other.
void SkirtPattern::Open(const SkirtNet& net, std::vector<bool>& hangs) {
  constexpr float kHalfFacing = 0.012f;  // of the strip with the buttons, which ends on the other half
  if (!Opens()) return;
  std::map<std::uint32_t, std::uint32_t> overlaps;
  const auto onOtherHalf = [&](std::uint32_t corner) {
    const auto [known, isNew] = overlaps.try_emplace(corner, static_cast<std::uint32_t>(mesh.positions.size()));
    if (isNew) {
      const auto repeat = [&](auto& values) {
        if (values.empty()) return;
        const auto value = values[corner];
        values.push_back(value);
      };
      repeat(mesh.positions);
      repeat(mesh.normals);
      repeat(mesh.colors);
      repeat(mesh.bakedLight);
      repeat(mesh.uvs);
      mesh.skin.push_back(net.HangOn(*this, mesh.positions[corner], true));
      hangs.push_back(true);
    }
    return known->second;
  };
  // What closes it below, and the part of its turned-up hem that would stay between the halves.
  const auto isInside = [&](std::uint32_t corner) {
    constexpr float kWithinHem = 0.7f, kTurnedUp = 0.9f;
    constexpr float kBesideOpening = 0.08f;
    const Vec3 place = mesh.positions[corner];
    const bool isAtOpening = IsOpenAt(place) && std::abs(place.x) < kBesideOpening;
    return hangs[corner] && Worn::IsPlain(mesh.uvs[corner]) &&
           net.GirthAt(place.y).OutOf(place) < (isAtOpening ? kTurnedUp : kWithinHem);
  };
  DeepenLap(mesh);
  std::vector<std::uint32_t> kept;
  for (SubMesh& subMesh : mesh.subMeshes) {
    const int first = static_cast<int>(kept.size());
    for (int corner = subMesh.firstIndex; corner < subMesh.firstIndex + subMesh.indexCount; corner += 3) {
      std::array triangle{mesh.indices[corner], mesh.indices[corner + 1], mesh.indices[corner + 2]};
      if (std::ranges::any_of(triangle, isInside)) continue;
      const auto isOnFacing = [&](std::uint32_t index) { return mesh.positions[index].x > -kHalfFacing; };
      const bool isCloth = std::ranges::all_of(triangle, [&](std::uint32_t index) { return hangs[index]; });
      if (isCloth && std::ranges::any_of(triangle, isOnFacing)) {
        for (std::uint32_t& index : triangle) {
          const Vec3 place = mesh.positions[index];
          if (place.x <= 0 && IsOpenAt(place)) index = onOtherHalf(index);
        }
      }
      kept.insert(kept.end(), triangle.begin(), triangle.end());
    }
    subMesh = {first, static_cast<int>(kept.size()) - first};
  }
  mesh.indices = std::move(kept);
}

// So that the shader knows what hangs, and that a coat is of thicker cloth. People have no baked light.
void SkirtPattern::MarkCloth() {
  constexpr float kCoat = 0.75f;
  mesh.bakedLight.assign(mesh.positions.size(), {});
  for (std::size_t vertex = 0; vertex < mesh.positions.size(); ++vertex) {
    if (std::ranges::max(mesh.skin[vertex].bones) >= firstBone) mesh.bakedLight[vertex].w = Opens() ? kCoat : 1;
  }
}
