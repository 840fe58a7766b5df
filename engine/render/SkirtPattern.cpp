/*
 * Makes from a person's clothes a finer mesh whose hanging cloth follows a net of new bones. `Cut`
 * finds the joints by name, picks the outer cloth that hangs, lets `SkirtNet` lay knots over it,
 * and then cuts, skins and sews a copy of the mesh. Each step works on what the one before left,
 * so their order matters. A null pointer means that too little hangs, or that the skeleton or the
 * mesh lacks what this needs.
 */
#include "engine/render/SkirtPattern.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <string_view>

#include "engine/render/ClothScissors.h"
#include "engine/render/SkirtNet.h"
#include "engine/render/Worn.h"
#include "engine/scene/SceneObject.h"

namespace {

constexpr int kCuts = 2;
constexpr int kFewestVertices = 24;

// Whatever goes from one leg to the other hangs, and so does what is sewn on it.
bool Hangs(const Mesh& mesh, std::size_t vertex, const SkirtPattern::Joints& joints) {
  const Vec2 uv = mesh.uvs[vertex];
  if (mesh.positions[vertex].y >= Worn::kWaist || Worn::IsSkin(uv) || Worn::IsTrousers(uv)) return false;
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
    // A single share of any other bone rules the vertex out, be it a hand's or a foot's.
    if (!isHips && !isLeg) return false;
  }
  // One leg alone, as a stocking has it, is not enough.
  return onHips || (onLeg[0] && onLeg[1]);
}

std::optional<SkirtPattern::Joints> FindJoints(std::span<const Ref<SceneObject>> bones) {
  bool hasAll = true;
  const auto find = [&](std::string_view name) -> std::size_t {
    const auto found = std::ranges::find_if(bones, [&](const auto& bone) { return bone && bone->name == name; });
    hasAll &= found != bones.end();
    // For a missing name this is one past the last bone; `hasAll` keeps such a number from getting
    // out.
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

// Who wears trousers up to his hips below it has a coat, and not a dress. The tails of a tailcoat don't close before
// him.
bool IsCoat(const Mesh& clothes, const std::vector<Vec3>& outside) {
  constexpr Vec2 kHips{0.85f, Worn::kWaist};
  const auto isInFront = [](Vec3 place) { return place.z > 0 && std::abs(place.x) < Worn::kHalfAsWide / 2; };
  if (std::ranges::none_of(outside, isInFront)) return false;
  for (std::size_t vertex = 0; vertex < clothes.positions.size(); ++vertex) {
    const Vec3 place = clothes.positions[vertex];
    const Vec2 uv = clothes.uvs[vertex];
    const bool isAtHips = place.y > kHips.x && place.y < kHips.y && std::abs(place.x) < Worn::kHalfAsWide;
    if (isAtHips && Worn::IsTrousers(uv)) return true;
  }
  return false;
}

std::vector<Vec3> OutsideOf(const Mesh& clothes, const SkirtPattern::Joints& joints) {
  std::vector<Vec3> outside;
  for (std::size_t vertex = 0; vertex < clothes.positions.size(); ++vertex) {
    if (!Worn::IsSkirt(clothes.uvs[vertex]) || !Hangs(clothes, vertex, joints)) continue;
    outside.push_back(clothes.positions[vertex]);
  }
  return outside;
}

}  // namespace

std::shared_ptr<const SkirtPattern> SkirtPattern::Cut(const Mesh& clothes, std::span<const Ref<SceneObject>> bones) {
  const std::optional<Joints> joints = FindJoints(bones);
  // The joints are places in `bones` but are compared with bone numbers in the mesh's skin, so
  // both must count the same bones.
  if (!joints || bones.size() != clothes.bindPoses.size()) return nullptr;
  if (clothes.uvs.empty() || clothes.colors.empty() || clothes.skin.empty()) return nullptr;
  const std::vector<Vec3> outside = OutsideOf(clothes, *joints);
  // This also keeps `Lay` from seeking the lowest of no places.
  if (outside.size() < kFewestVertices) return nullptr;

  auto pattern = std::make_shared<SkirtPattern>();
  pattern->joints = *joints;
  pattern->firstBone = clothes.bindPoses.size();
  const std::optional<SkirtNet> net = SkirtNet::Lay(*pattern, outside, IsCoat(clothes, outside));
  if (!net) return nullptr;

  Mesh& mesh = pattern->mesh;
  mesh = clothes;
  mesh.indices.insert(mesh.indices.end(), mesh.underneath.begin(), mesh.underneath.end());
  // The last sub-mesh grows over the indices just added, so it has to end where the old ones did.
  mesh.subMeshes.back().indexCount += static_cast<int>(mesh.underneath.size());
  pattern->JoinShades();
  const auto isCloth = [&](std::uint32_t vertex) { return Hangs(mesh, vertex, *joints); };
  for (int cut = 0; cut < kCuts; ++cut) ClothScissors(mesh).Cut(isCloth);
  std::vector<bool> hangs;
  for (std::size_t vertex = 0; vertex < mesh.positions.size(); ++vertex) {
    // Noted before the new weights go on, for those name knots, and `Hangs` would turn them down.
    hangs.push_back(Hangs(mesh, vertex, *joints));
    if (hangs.back()) mesh.skin[vertex] = net->HangOn(*pattern, mesh.positions[vertex]);
  }
  // The order matters. `Open` adds vertices along with their entries in `hangs`. `Line` adds some
  // without an entry, so `LightenInside`, which looks up every vertex there, has to come before
  // it. `MarkCloth` gives a value to all vertices there are, and so comes last.
  pattern->Open(*net, hangs);
  pattern->LightenInside(hangs, *net);
  pattern->Line(hangs);
  pattern->MarkCloth();
  mesh.mayBeThinned = false;
  mesh.Finish();
  return pattern;
}
