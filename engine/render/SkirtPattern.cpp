#include "engine/render/SkirtPattern.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <optional>
#include <string_view>
#include <utility>

#include "engine/scene/SceneObject.h"

namespace {

constexpr float kWaist = 0.985f;  // metres above the ground, as all people are built
constexpr float kFinest = 0.1f;
constexpr int kCuts = 2;
constexpr int kFewestVertices = 24;
constexpr float kLongGown = 0.75f;
constexpr int kFewestColumns = 6;
constexpr float kLastButton = 0.8f;
constexpr float kShortestCoat = 0.35f;  // that opens
constexpr float kHalfAsWide = 0.25f;    // as hips, beside which hands hang

// What a vertex is made of, as include/Person.glsl reads it from its place in the picture of folds.
constexpr int kSkin = 1;
constexpr Vec2 kTrousers{0.34f, 0.68f};
constexpr Vec2 kSkirt{0.880f, 0.948f};
constexpr Vec2 kTrunk{0.01f, 0.34f};
constexpr Vec2 kSmooth{0.03f, 0.006f};  // a place in it without folds
constexpr float kDarkInside = 0.65f;

bool IsWithin(Vec2 strip, Vec2 uv) {
  const float place = uv.y >= 2 ? Repeat(uv.y, 1) : uv.y;
  return place > strip.x && place < strip.y;
}

bool IsPlain(Vec2 uv) { return Distance({Repeat(uv.x, 1), uv.y}, kSmooth) < 0.002f; }

// Whatever goes from one leg to the other hangs, and so does what is sewn on it.
bool Hangs(const Mesh& mesh, std::size_t vertex, const SkirtPattern::Joints& joints) {
  const Vec2 uv = mesh.uvs[vertex];
  if (mesh.positions[vertex].y >= kWaist || static_cast<int>(uv.x) == kSkin || IsWithin(kTrousers, uv)) return false;
  bool onHips = false;
  std::array<bool, 2> onLeg{};
  const auto& [bones, weights] = mesh.skin[vertex];
  for (std::size_t slot = 0; slot < bones.size(); ++slot) {
    if (weights[slot] <= 0) continue;
    const std::size_t bone = bones[slot];
    const bool isHips = bone == joints.hips;
    onHips |= isHips;
    bool isLeg = false;
    for (int side = 0; side < 2; ++side) {
      if (bone != joints.thighs[side] && bone != joints.shins[side]) continue;
      isLeg = onLeg[side] = true;
    }
    if (!isHips && !isLeg) return false;
  }
  return onHips || (onLeg[0] && onLeg[1]);
}

BoneWeights Strongest(std::vector<std::pair<float, std::uint8_t>> shares, std::size_t count) {
  std::ranges::sort(shares, std::greater());
  shares.resize(std::min(shares.size(), count));
  float sum = 0;
  for (const auto& [weight, bone] : shares) sum += weight;
  BoneWeights result;
  for (std::size_t slot = 0; slot < shares.size(); ++slot) {
    result.bones[slot] = shares[slot].second;
    result.weights[slot] = sum > 0 ? shares[slot].first / sum : 0;
  }
  return result;
}

BoneWeights Between(const BoneWeights& a, const BoneWeights& b) {
  std::vector<std::pair<float, std::uint8_t>> shares;
  for (const BoneWeights* end : {&a, &b}) {
    for (std::size_t slot = 0; slot < end->bones.size(); ++slot) {
      const std::uint8_t bone = end->bones[slot];
      const auto known = std::ranges::find(shares, bone, &std::pair<float, std::uint8_t>::second);
      if (known == shares.end()) {
        shares.emplace_back(end->weights[slot], bone);
      } else {
        known->first += end->weights[slot];
      }
    }
  }
  return Strongest(std::move(shares), a.bones.size());
}

// Halves the long edges of triangles.
class Scissors {
 public:
  explicit Scissors(Mesh& mesh) : mesh(mesh) {}

  template <class IsCloth>
  void Cut(IsCloth isCloth) {
    std::vector<std::uint32_t> finer;
    for (SubMesh& subMesh : mesh.subMeshes) {
      const int first = static_cast<int>(finer.size());
      for (int corner = subMesh.firstIndex; corner < subMesh.firstIndex + subMesh.indexCount; corner += 3) {
        const std::array triangle{mesh.indices[corner], mesh.indices[corner + 1], mesh.indices[corner + 2]};
        if (std::ranges::any_of(triangle, isCloth)) {
          CutTriangle(triangle, finer);
        } else {
          finer.insert(finer.end(), triangle.begin(), triangle.end());
        }
      }
      subMesh = {first, static_cast<int>(finer.size()) - first};
    }
    mesh.indices = std::move(finer);
  }

 private:
  bool IsLong(std::uint32_t a, std::uint32_t b) const {
    return Distance(mesh.positions[a], mesh.positions[b]) > kFinest;
  }

  void CutTriangle(std::array<std::uint32_t, 3> corners, std::vector<std::uint32_t>& into) {
    const auto isLong = [&](int side) { return IsLong(corners[side], corners[(side + 1) % 3]); };
    const int count = isLong(0) + isLong(1) + isLong(2);
    // Turned so that a single long side is the first, and a single short one the last.
    for (int turns = 0; turns < 2 && ((count == 1 && !isLong(0)) || (count == 2 && isLong(2))); ++turns) {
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
      add({ab, b, bc, a, ab, bc, a, bc, c});
    } else {
      const std::uint32_t ab = Middle(a, b);
      const std::uint32_t bc = Middle(b, c);
      const std::uint32_t ca = Middle(c, a);
      add({a, ab, ca, ab, b, bc, ca, bc, c, ab, bc, ca});
    }
  }

  std::uint32_t Middle(std::uint32_t a, std::uint32_t b) {
    const auto [known, isNew] = middles.try_emplace(std::minmax(a, b), mesh.positions.size());
    if (isNew) {
      const auto add = [&](auto& values) {
        if (!values.empty()) values.push_back((values[a] + values[b]) * 0.5f);
      };
      add(mesh.positions);
      add(mesh.normals);
      add(mesh.colors);
      add(mesh.bakedLight);
      add(mesh.uvs);
      mesh.normals.back() = Normalize(mesh.normals.back());
      mesh.skin.push_back(Between(mesh.skin[a], mesh.skin[b]));
    }
    return known->second;
  }

  Mesh& mesh;
  std::map<std::pair<std::uint32_t, std::uint32_t>, std::uint32_t> middles;
};

bool IsShadeOf(Vec4 color, Vec4 other) {
  constexpr float kDeepest = 0.35f;
  constexpr float kSameHue = 0.04f;
  const Vec3 dark = color.Xyz(), light = other.Xyz();
  const float share = (dark.x + dark.y + dark.z) / std::max(light.x + light.y + light.z, kTinyLength);
  return share > kDeepest && share < 1 && Length(dark - light * share) < kSameHue * Length(light);
}

// Its valleys are painted darker. Where the mesh was made with few faces, that shade may end at an edge, in a straight
// line across the thighs: there all take the lightest.
void JoinShades(Mesh& mesh) {
  std::map<std::array<float, 3>, std::vector<std::size_t>> corners;
  for (std::size_t vertex = 0; vertex < mesh.positions.size(); ++vertex) {
    const Vec3 place = mesh.positions[vertex];
    if (IsWithin(kSkirt, mesh.uvs[vertex])) corners[{place.x, place.y, place.z}].push_back(vertex);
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
void Line(Mesh& mesh, const std::vector<bool>& hangs) {
  constexpr std::uint32_t kNone = 0;
  std::vector<std::uint32_t> insides(mesh.positions.size(), kNone);
  const auto insideOf = [&](std::uint32_t vertex) {
    if (insides[vertex] != kNone) return insides[vertex];
    mesh.positions.push_back(Vec3(mesh.positions[vertex]));
    mesh.normals.push_back(-mesh.normals[vertex]);
    const Vec4 color = mesh.colors[vertex];
    mesh.colors.push_back({color.x * kDarkInside, color.y * kDarkInside, color.z * kDarkInside, color.w});
    mesh.uvs.push_back(kSmooth);
    mesh.skin.push_back(BoneWeights(mesh.skin[vertex]));
    return insides[vertex] = static_cast<std::uint32_t>(mesh.positions.size() - 1);
  };
  const auto isOuter = [&](std::uint32_t vertex) {
    return hangs[vertex] && (IsWithin(kSkirt, mesh.uvs[vertex]) || IsWithin(kTrunk, mesh.uvs[vertex]));
  };
  const std::size_t count = mesh.indices.size();
  for (std::size_t first = 0; first < count; first += 3) {
    const std::array triangle{mesh.indices[first], mesh.indices[first + 2], mesh.indices[first + 1]};
    if (!std::ranges::all_of(triangle, isOuter)) continue;
    for (const std::uint32_t corner : triangle) mesh.indices.push_back(insideOf(corner));
  }
  mesh.subMeshes.back().indexCount += static_cast<int>(mesh.indices.size() - count);
}

std::optional<SkirtPattern::Joints> FindJoints(std::span<const Ref<SceneObject>> bones) {
  bool hasAll = true;
  const auto find = [&](std::string_view name) -> std::size_t {
    const auto found = std::ranges::find_if(bones, [&](const auto& bone) { return bone && bone->name == name; });
    hasAll &= found != bones.end();
    return found - bones.begin();
  };
  const SkirtPattern::Joints joints{find("hips"),
                                    {find("left_upper_leg"), find("right_upper_leg")},
                                    {find("left_lower_leg"), find("right_lower_leg")},
                                    {find("left_foot"), find("right_foot")},
                                    {find("left_hand"), find("right_hand")},
                                    {find("left_fingers"), find("right_fingers")}};
  return hasAll ? std::optional(joints) : std::nullopt;
}

// How far the cloth reaches from the body's axis at some height.
struct Girth {
  float side = 0.1f, front = 0.1f, back = 0.1f;

  // 0 to 1 round the body, from its front.
  float TurnOf(Vec3 place) const {
    return Repeat(std::atan2(place.x / side, place.z / (place.z > 0 ? front : back)) / (2 * kPi), 1);
  }
  float OutOf(Vec3 place) const { return Length(Vec2{place.x / side, place.z / (place.z > 0 ? front : back)}); }
  Vec3 PlaceAt(float turn, float height) const {
    const float ahead = std::cos(turn * 2 * kPi);
    return {side * std::sin(turn * 2 * kPi), height, ahead * (ahead > 0 ? front : back)};
  }
};

// How the pattern's net lies about the body.
struct Net {
  float step = 0;  // from row to row
  std::vector<Girth> girths;

  const Girth& GirthAt(float height) const {
    return girths[Clamp(RoundToInt((kWaist - height) / step), 0, static_cast<int>(girths.size()) - 1)];
  }

  // 0 to 1 round the body, from its front. A coat has a column along either edge.
  static float TurnOf(const SkirtPattern& pattern, int column) {
    const auto count = static_cast<float>(pattern.columns);
    if (!pattern.Opens()) return (static_cast<float>(column) + 0.5f) / count;
    return Lerp(kEdge, 1 - kEdge, static_cast<float>(column) / (count - 1));
  }
  // Which column is there; a fraction between two of them.
  static float ColumnAt(const SkirtPattern& pattern, float turn) {
    const auto count = static_cast<float>(pattern.columns);
    if (!pattern.Opens()) return turn * count - 0.5f;
    return Clamp01(InverseLerp(kEdge, 1 - kEdge, turn)) * (count - 1);
  }
  static constexpr float kEdge = 0.015f;
};

// Who wears trousers up to his hips below it has a coat, and not a dress. The tails of a tailcoat don't close before
// him.
bool IsCoat(const Mesh& clothes, const std::vector<Vec3>& outside) {
  constexpr Vec2 kHips{0.85f, kWaist};
  const auto isInFront = [](Vec3 place) { return place.z > 0 && std::abs(place.x) < kHalfAsWide / 2; };
  if (std::ranges::none_of(outside, isInFront)) return false;
  for (std::size_t vertex = 0; vertex < clothes.positions.size(); ++vertex) {
    const Vec3 place = clothes.positions[vertex];
    const Vec2 uv = clothes.uvs[vertex];
    const bool isAtHips = place.y > kHips.x && place.y < kHips.y && std::abs(place.x) < kHalfAsWide;
    if (isAtHips && static_cast<int>(uv.x) != kSkin && IsWithin(kTrousers, uv)) return true;
  }
  return false;
}

std::vector<Vec3> OutsideOf(const Mesh& clothes, const SkirtPattern::Joints& joints) {
  std::vector<Vec3> outside;
  for (std::size_t vertex = 0; vertex < clothes.positions.size(); ++vertex) {
    if (!IsWithin(kSkirt, clothes.uvs[vertex]) || !Hangs(clothes, vertex, joints)) continue;
    outside.push_back(clothes.positions[vertex]);
  }
  return outside;
}

// None if the mesh has no room for its bones.
std::optional<Net> LayNet(SkirtPattern& pattern, const std::vector<Vec3>& outside, bool isCoat) {
  const float length = kWaist - std::ranges::min(outside, {}, &Vec3::y).y;
  const bool isLong = length > kLongGown;
  const auto room = static_cast<int>(Mesh::kMaxBones - pattern.firstBone);
  pattern.rows = isLong ? 6 : 5;
  pattern.columns = std::min(isLong ? 8 : 10, room / (pattern.rows - 1));
  if (pattern.columns < kFewestColumns) return std::nullopt;

  Net net{length / static_cast<float>(pattern.rows - 1), {}};
  pattern.opening = pattern.rows;
  if (isCoat && length > kShortestCoat) pattern.opening = CeilToInt((kWaist - kLastButton) / net.step);
  for (int row = 0; row < pattern.rows; ++row) {
    const float height = kWaist - net.step * static_cast<float>(row);
    Girth& girth = net.girths.emplace_back();
    for (const Vec3 place : outside) {
      if (std::abs(place.y - height) > 0.6f * net.step + 0.02f) continue;
      girth.side = std::max(girth.side, std::abs(place.x));
      girth.front = std::max(girth.front, place.z);
      girth.back = std::max(girth.back, -place.z);
    }
    for (int column = 0; column < pattern.columns; ++column) {
      pattern.knots.push_back(girth.PlaceAt(net.TurnOf(pattern, column), height));
    }
  }
  return net;
}

// Whoever stands shows nothing of what closes it inside, which was made as dark as a hollow. Where a hem turns up it
// would look like one: so it takes the colour of the outside.
void LightenInside(Mesh& mesh, const std::vector<bool>& hangs, const Net& net) {
  constexpr float kInside = 0.9f;
  Vec3 outside;
  float count = 0;
  for (std::size_t vertex = 0; vertex < mesh.positions.size(); ++vertex) {
    if (!hangs[vertex] || !IsWithin(kSkirt, mesh.uvs[vertex])) continue;
    outside += mesh.colors[vertex].Xyz();
    ++count;
  }
  const Vec3 shaded = outside * (kDarkInside / std::max(count, 1.0f));
  for (std::size_t vertex = 0; vertex < mesh.positions.size(); ++vertex) {
    const Vec3 place = mesh.positions[vertex];
    if (!hangs[vertex] || !IsPlain(mesh.uvs[vertex]) || net.GirthAt(place.y).OutOf(place) > kInside) continue;
    mesh.colors[vertex] = {shaded.x, shaded.y, shaded.z, mesh.colors[vertex].w};
  }
}

bool IsOpenAt(const SkirtPattern& pattern, Vec3 place) {
  return pattern.Opens() && place.y < kLastButton && place.z > 0;
}

// On the knots about that place. isOverlap: on those of the other half of a coat, which it lies on.
BoneWeights HangOn(const SkirtPattern& pattern, const Net& net, Vec3 place, bool isOverlap = false) {
  const float down = Clamp((kWaist - place.y) / net.step, 0, static_cast<float>(pattern.rows - 1) - 0.001f);
  const int row = static_cast<int>(down);
  const float below = down - static_cast<float>(row);
  const Girth& girth = net.GirthAt(place.y);
  std::vector<std::pair<float, std::uint8_t>> shares;
  const auto add = [&](int onRow, int column, float weight) {
    shares.emplace_back(weight, static_cast<std::uint8_t>(pattern.BoneOf(pattern.KnotAt(onRow, column))));
  };
  if (girth.OutOf(place) < 0.3f) {  // the middle of what closes it below
    const int nearest = std::max(RoundToInt(down), 1);
    for (const int quarter : {0, 1, 2, 3}) add(nearest, (quarter * pattern.columns + 2) / 4, 0.25f);
    return Strongest(shares, shares.size());
  }
  const float along = isOverlap ? 0 : net.ColumnAt(pattern, girth.TurnOf(place));
  const int column = static_cast<int>(std::floor(along));
  const float past = along - std::floor(along);
  add(row + 1, column, below * (1 - past));
  add(row + 1, column + 1, below * past);
  if (row > 0) {
    add(row, column, (1 - below) * (1 - past));
    add(row, column + 1, (1 - below) * past);
  } else {
    shares.emplace_back(1 - below, static_cast<std::uint8_t>(pattern.joints.hips));
  }
  return Strongest(shares, shares.size());
}

// Trousers would come through the fold in the lap of whoever sits in a coat.
void DeepenLap(Mesh& mesh) {
  constexpr Vec2 kBetween{0.76f, 1.04f};  // crotch and waistband: eyes have places in the same strip of the picture
  constexpr float kAsDeep = 0.75f;
  for (std::size_t vertex = 0; vertex < mesh.positions.size(); ++vertex) {
    const Vec2 uv = mesh.uvs[vertex];
    Vec3 place = mesh.positions[vertex];
    if (place.y < kBetween.x || place.y > kBetween.y || std::abs(place.x) > kHalfAsWide) continue;
    if (static_cast<int>(uv.x) == kSkin || !IsWithin(kTrousers, uv)) continue;
    place.z *= kAsDeep;
    mesh.positions[vertex] = place;
  }
}

// Cuts a coat open down its front. The cloth over its middle belongs to one half, and lies on the other.
void Open(SkirtPattern& pattern, const Net& net, std::vector<bool>& hangs) {
  constexpr float kHalfFacing = 0.012f;  // of the strip with the buttons, which ends on the other half
  if (!pattern.Opens()) return;
  Mesh& mesh = pattern.mesh;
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
      mesh.skin.push_back(HangOn(pattern, net, mesh.positions[corner], true));
      hangs.push_back(true);
    }
    return known->second;
  };
  // What closes it below, and the part of its turned-up hem that would stay between the halves.
  const auto isInside = [&](std::uint32_t corner) {
    constexpr float kWithinHem = 0.7f, kTurnedUp = 0.9f;
    constexpr float kBesideOpening = 0.08f;
    const Vec3 place = mesh.positions[corner];
    const bool isAtOpening = IsOpenAt(pattern, place) && std::abs(place.x) < kBesideOpening;
    return hangs[corner] && IsPlain(mesh.uvs[corner]) &&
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
          if (place.x <= 0 && IsOpenAt(pattern, place)) index = onOtherHalf(index);
        }
      }
      kept.insert(kept.end(), triangle.begin(), triangle.end());
    }
    subMesh = {first, static_cast<int>(kept.size()) - first};
  }
  mesh.indices = std::move(kept);
}

// So that the shader knows what hangs. People have no baked light.
void MarkCloth(Mesh& mesh, std::size_t firstBone) {
  mesh.bakedLight.assign(mesh.positions.size(), {});
  for (std::size_t vertex = 0; vertex < mesh.positions.size(); ++vertex) {
    if (std::ranges::max(mesh.skin[vertex].bones) >= firstBone) mesh.bakedLight[vertex].w = 1;
  }
}

}  // namespace

std::shared_ptr<const SkirtPattern> SkirtPattern::Cut(const Mesh& clothes, std::span<const Ref<SceneObject>> bones) {
  const std::optional<Joints> joints = FindJoints(bones);
  if (!joints || bones.size() != clothes.bindPoses.size()) return nullptr;
  if (clothes.uvs.empty() || clothes.colors.empty() || clothes.skin.empty()) return nullptr;
  const std::vector<Vec3> outside = OutsideOf(clothes, *joints);
  if (outside.size() < kFewestVertices) return nullptr;

  auto pattern = std::make_shared<SkirtPattern>();
  pattern->joints = *joints;
  pattern->firstBone = clothes.bindPoses.size();
  const std::optional<Net> net = LayNet(*pattern, outside, IsCoat(clothes, outside));
  if (!net) return nullptr;

  Mesh& mesh = pattern->mesh;
  mesh = clothes;
  JoinShades(mesh);
  const auto isCloth = [&](std::uint32_t vertex) { return Hangs(mesh, vertex, *joints); };
  for (int cut = 0; cut < kCuts; ++cut) Scissors(mesh).Cut(isCloth);
  std::vector<bool> hangs;
  for (std::size_t vertex = 0; vertex < mesh.positions.size(); ++vertex) {
    hangs.push_back(Hangs(mesh, vertex, *joints));
    if (hangs.back()) mesh.skin[vertex] = HangOn(*pattern, *net, mesh.positions[vertex]);
  }
  Open(*pattern, *net, hangs);
  LightenInside(mesh, hangs, *net);
  Line(mesh, hangs);
  MarkCloth(mesh, pattern->firstBone);
  mesh.mayBeThinned = false;
  mesh.Finish();
  return pattern;
}
